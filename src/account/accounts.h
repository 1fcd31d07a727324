#pragma once

// Provides the rooms below with the sessions of all courses, and with what else they need to know about accounts. Call
// it once, at start.
void OpenAccounts();

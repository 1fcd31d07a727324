#pragma once

// Puts the sessions of all courses in place, and what the rooms below ask of accounts. Once, when the program starts.
void OpenAccounts();

#include "account/panels.h"

SC_CLASS(LoginPanel, Component)

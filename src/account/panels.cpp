/*
 * Registers both panels with the engine, the second with its two actions.
 */
#include "account/panels.h"

SC_CLASS(LoginPanel, Component)
SC_CLASS(PhoneBindingPanel, Component, bindingSuccess, actionBack)

# The panels between a child and whatever only parents may decide.
open ParentPanels
# They agree at once, at the second question, or not at all.
tap btnConsent
shot consent.png
tap btnConfirm
expect Answer reads agreed
tap btnConsent
tap btnCancel
expect text 再想一想
shot consent_again.png
tap btnConfirm
expect Answer reads agreed
tap btnConsent
tap btnCancel
wait Protocol1Confirm(Clone)
tap Protocol1Confirm(Clone)/Card/btnCancel
expect Answer reads left
expect gone Protocol1Confirm(Clone)
# The gate
tap btnGate
pass 0.4 s
shot gate.png
gate fail
wait gone imgBg
expect Answer reads closed
tap btnGate
gate pass
wait gone imgBg
expect Answer reads passed
tap btnEnglishGate
tap btnClose
expect Answer reads closed
tap btnNetworkGate
shot gate_network.png
gate pass
wait gone imgBg
# A guest's parent is asked for a phone number.
tap btnGuestChoice
pass 0.8 s
shot parents_choice.png
tap btnPolicy
wait ProtocolWebView(Clone)
tap ProtocolWebView(Clone)/Bar/btnClose
tap TouristChoice(Clone)/Protocol1/btnCancel
wait gone TouristChoice(Clone)
expect Answer reads later
tap btnGuestChoice
pass 0.8 s
tap TouristChoice(Clone)/Protocol1/btnConfirm
expect Answer reads binds

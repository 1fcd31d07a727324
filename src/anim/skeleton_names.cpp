#include "engine/skeleton/armature_view.h"
#include "engine/skeleton/skeleton_factory.h"

// Code modules know two generations of skeletons, each with its own class names. Here both are the same: one component is
// the armature, plays its animations, and reports events.
SC_ALIAS("Skeleton.Animation", ArmatureView)
SC_ALIAS("Skeleton.AnimationState", ArmatureView)
SC_ALIAS("Skeleton.AnimationData", SkeletonData)
SC_ALIAS("Skeleton.ArmatureComponent", ArmatureView)
SC_ALIAS("Skeleton.EventDispatcher", ArmatureView)
SC_ALIAS("Skeleton.Factory", SkeletonFactory)

SC_ALIAS("Skeleton2.Animation", ArmatureView)
SC_ALIAS("Skeleton2.AnimationState", ArmatureView)
SC_ALIAS("Skeleton2.Armature", ArmatureView)
SC_ALIAS("Skeleton2.ArmatureComponent", ArmatureView)
SC_ALIAS("Skeleton2.EventDispatcher", ArmatureView)

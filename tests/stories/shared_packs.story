# The list of the packs that levels share hasn't come yet: the first tap asks for it, the next one opens the level.
open MainScene
tap Levels/level7
wait text 未获取到关卡资源信息，点击后重试
tap btnCancel
tap Levels/level7
wait scene LevelTitleScene

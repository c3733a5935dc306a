/** The names of a machine's packages, scenes and nodes. In a holder's name, "{0}" stands for the reel engine. */
export class DefaultResourceNameConvention {
  iconsHolderName = 'icons{0}';
  animIconHolderName = 'anim_icons{0}';
  linesHolderName = 'lines';
  /** The path of the picture that win lines are drawn with. Without one they are plain. */
  lineTexture = '';
  /** The path of a file that holds the width of the lines as a number. Without one they have the usual width. */
  linesWidthName = '';
  /** The rows of each pay line, from which a machine without the three sheets below gets its lines. */
  lineConfigFile = 'slot/lines.json';
  linesSheetFile = 'slot/polylineSheet.json';
  frameLineFile = 'slot/symbolsBounds.json';
  reelsBoundsFile = 'slot/reelsBounds.json';
  iconsSceneName = 'slot/icons.object';
  anticipatorsPath = 'slot/anticipators.object';
  staticIconNamePattern = 'icon_';
  animIconNamePattern = 'anim_';
  animationName = 'anim';

  getMachinePackageName(machineId: number) {
    return `game${machineId}`;
  }

  getCommonMachinePackageName(machineId: number) {
    return `game${machineId}_common`;
  }
}
export { DefaultResourceNameConvention as IResourceNameConvention };

/** Serves machines whose icons have a folder of their own. */
export class SeparatedResourceNameConvention extends DefaultResourceNameConvention {
  override iconsSceneName = 'slot/icons/icons.object';
}
export class MultiEngineResourceNameConvention extends DefaultResourceNameConvention {}

export class SlotSceneLoaderNameConvention {
  mainScene = 'slot/scene.object';
  iconsScene = 'slot/icons.object';
  soundsScene = 'slot/sounds.object';
}

import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { FeatureType } from '#framework/enums/FeatureType';
import { RemoteAssetsType } from '#framework/enums/RemoteAssetsType';
import type { IMazeTutorialParams as TutorialParams } from '../../common/IMazeTutorialParams';
import { type IBoardGameFeatureDescriptor, IMazeTutorialParams, MazeCloneControlFactoryBase } from '../mazeClones';

export class ColosseumEscapeControlFactory extends MazeCloneControlFactoryBase {
  readonly featureName = 'ColosseumEscape';
}
export class ColosseumEscapeFeatureDescriptor implements IBoardGameFeatureDescriptor {
  readonly featureType = FeatureType.ColosseumEscape;
  readonly remoteAssetsType = RemoteAssetsType.ColosseumEscape;
}
export class ColosseumEscapeTutorialParams implements TutorialParams {
  readonly walkthroughTutorialTypePart1 = 'Doredo2-Walkthrough-1';
  readonly walkthroughTutorialTypePart2 = 'Doredo2-Walkthrough-2';
  readonly walkthroughIntroduction = 'Doredo2-Introduction';
}
export class ColosseumEscapeErrorPopupParam {
  readonly feature = 'Colosseum';
}

export class ColosseumEscapeModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(ColosseumEscapeErrorPopupParam).singleInstance();
    builder.registerType(ColosseumEscapeControlFactory).singleInstance();
    builder.registerType(ColosseumEscapeTutorialParams).as(IMazeTutorialParams).singleInstance();
    builder.registerType(ColosseumEscapeFeatureDescriptor).singleInstance();
  }
}

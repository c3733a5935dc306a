import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { FeatureType } from '#framework/enums/FeatureType';
import { RemoteAssetsType } from '#framework/enums/RemoteAssetsType';
import { type IBoardGameFeatureDescriptor, IMazeTutorialParams, MazeCloneControlFactoryBase } from '../mazeClones';
import { MazeWalkthroughNames } from './MazeWalkthroughNames';

export class ReadySetShowMazeControlFactory extends MazeCloneControlFactoryBase {
  readonly featureName = 'ReadySetShowMaze';
}
export class ReadySetShowMazeFeatureDescriptor implements IBoardGameFeatureDescriptor {
  readonly featureType = FeatureType.ReadySetShowMaze;
  readonly remoteAssetsType = RemoteAssetsType.ReadySetShowMaze;
}
export class ReadySetShowTutorialParams extends MazeWalkthroughNames {}
export class ReadySetShowErrorPopupParam {
  readonly feature = 'Maze';
}

export class ReadySetShowMazeModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(ReadySetShowErrorPopupParam).singleInstance();
    builder.registerType(ReadySetShowMazeControlFactory).singleInstance();
    builder.registerType(ReadySetShowTutorialParams).as(IMazeTutorialParams).singleInstance();
    builder.registerType(ReadySetShowMazeFeatureDescriptor).singleInstance();
  }
}

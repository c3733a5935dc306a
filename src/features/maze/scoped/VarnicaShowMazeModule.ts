import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { FeatureType } from '#framework/enums/FeatureType';
import { RemoteAssetsType } from '#framework/enums/RemoteAssetsType';
import { type IBoardGameFeatureDescriptor, IMazeTutorialParams, MazeCloneControlFactoryBase } from '../mazeClones';
import { MazeWalkthroughNames } from './MazeWalkthroughNames';

export class VarnicaShowMazeControlFactory extends MazeCloneControlFactoryBase {
  readonly featureName = 'VarnicaShowMaze';
}
export class VarnicaShowMazeFeatureDescriptor implements IBoardGameFeatureDescriptor {
  readonly featureType = FeatureType.VeravezErididarMaze;
  readonly remoteAssetsType = RemoteAssetsType.VarnicaShowMaze;
}
export class VeravezErididarTutorialParams extends MazeWalkthroughNames {}
export class VeravezErididarErrorPopupParam {
  readonly feature = 'Varnica Show';
}

export class VarnicaShowMazeModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(VeravezErididarErrorPopupParam).singleInstance();
    builder.registerType(VarnicaShowMazeControlFactory).singleInstance();
    builder.registerType(VeravezErididarTutorialParams).as(IMazeTutorialParams).singleInstance();
    builder.registerType(VarnicaShowMazeFeatureDescriptor).singleInstance();
  }
}

import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { IAssetsChecker } from '#framework/assets/IAssetsChecker';
import { IWidgetFactory } from '../common/sidebar/WidgetControllerFactory';
import { IPlaysTurns } from '../common/turns/UnseenTurns';
import { SpotTheDiffApi } from './data/SpotTheDiffApi';
import { SpotTheDiffDynamicResourceProvider } from './data/SpotTheDiffArt';
import { SpotTheDiffService } from './data/SpotTheDiffService';
import {
  SpotTheDiffAssetsChecker,
  SpotTheDiffFtueAnimationChecker,
  SpotTheDiffGate,
  SpotTheDiffStageRewardsReader,
  SpotTheDiffTutorialFtueChecker,
  SpotTheDiffWidgetFactory,
} from './data/spotTheDiffServices';
import { SpotTheDiffLauncher } from './SpotTheDiffLauncher';

export class SpotTheDiffModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(SpotTheDiffApi).singleInstance();
    builder.registerType(SpotTheDiffService).asSelf().as(IPlaysTurns).singleInstance().autoActivate();
    builder.registerType(SpotTheDiffAssetsChecker).asSelf().keyed(IAssetsChecker, 'SpotTheDiff').singleInstance();
    builder.registerType(SpotTheDiffGate).singleInstance();
    builder.registerType(SpotTheDiffFtueAnimationChecker).singleInstance();
    builder.registerType(SpotTheDiffTutorialFtueChecker).singleInstance();
    builder.registerType(SpotTheDiffStageRewardsReader).singleInstance();
    builder.registerType(SpotTheDiffDynamicResourceProvider);
    builder.registerType(SpotTheDiffWidgetFactory).as(IWidgetFactory);
    builder.registerType(SpotTheDiffLauncher).singleInstance().autoActivate();
  }
}

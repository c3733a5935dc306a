import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { IWinnerScratchCardDynamicAssetsProvider } from '../common/benefits/benefitSources';
import { IPlaysTurns } from '../common/turns/UnseenTurns';
import { ScratchCardApi } from './data/ScratchCardApi';
import { ScratchCardDataProvider } from './data/ScratchCardDataProvider';
import { ScratchCardListener } from './data/ScratchCardListener';
import { ScratchCardAssetsChecker, ScratchCardGate } from './data/scratchCardServices';
import { WinnerScratchCardDynamicAssetsProvider } from './data/WinnerScratchCardDynamicAssetsProvider';
import { ScratchCardLauncher } from './ScratchCardLauncher';

export class ScratchCardsModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(ScratchCardApi).singleInstance();
    builder.registerType(ScratchCardDataProvider).asSelf().as(IPlaysTurns).singleInstance();
    builder.registerType(ScratchCardAssetsChecker).singleInstance();
    builder.registerType(ScratchCardGate).singleInstance();
    builder
      .registerType(WinnerScratchCardDynamicAssetsProvider)
      .as(IWinnerScratchCardDynamicAssetsProvider)
      .externallyOwned();
    builder.registerType(ScratchCardListener).singleInstance().autoActivate();
    builder.registerType(ScratchCardLauncher).singleInstance().autoActivate();
  }
}

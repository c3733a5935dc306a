import { IUserCenterManager } from '#app/lobby/hosted/lobbyFeatures';
import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import type { Class } from '#core/di/service';
import { ICarouselActivationUnit } from '../common/bottomPanel/carouselUnits';
import { BottomPanelPrefetcher } from './BottomPanelPrefetcher';
import {
  AwmCarouselActivationUnit,
  BoostWheelCarouselActivationUnit,
  DailyBonusCarouselActivationUnit,
  TtbCarouselActivationUnit,
} from './carousel/bonusUnits';
import { LobbyBonusCarouselActivationUnit } from './lobbyBonus/LobbyBonusCarouselActivationUnit';
import { BonusProcessor, LobbyBonusManager } from './lobbyBonus/LobbyBonusManager';
import { UserCenterManager } from './UserCenterManager';

export class BottomPanelModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(UserCenterManager).as(IUserCenterManager).externallyOwned();
    builder.registerType(BottomPanelPrefetcher).singleInstance().autoActivate();
    builder.registerType(LobbyBonusManager).singleInstance();
    builder.registerType(BonusProcessor);
    const units: Class<ICarouselActivationUnit, []>[] = [
      LobbyBonusCarouselActivationUnit,
      DailyBonusCarouselActivationUnit,
      TtbCarouselActivationUnit,
      AwmCarouselActivationUnit,
      BoostWheelCarouselActivationUnit,
    ];
    for (const unit of units) builder.registerType(unit).as(ICarouselActivationUnit);
  }
}

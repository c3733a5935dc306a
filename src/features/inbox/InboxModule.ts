import { IInboxGiftEntitiesManager } from '#app/lobby/hosted/lobbyFeatures';
import { IDeepLinkCoupons } from '#app/services/deepLinks/deepLinkTargets';
import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import type { Class } from '#core/di/service';
import { ICouponsManager } from '#framework/services/coupons/ICouponsManager';
import { IUserCenterInbox } from '../common/bottomPanel/userCenter';
import { InboxLauncher } from './InboxLauncher';
import { InboxTutorialVideoUrlProvider } from './InboxTutorialVideoUrlProvider';
import {
  CashbackLeprechaunBonusInboxManager,
  CashbackLeprechaunPromoInboxManager,
  CashbackLoseSpinsBonusInboxManager,
  CashbackLoseSpinsPromoInboxManager,
  CashbackMaxWinBonusInboxManager,
  CashbackMaxWinPromoInboxManager,
  CashbackXLWinsBonusInboxManager,
  CashbackXLWinsPromoInboxManager,
} from './managers/cashbackManagers';
import { InboxGiftEntitiesManager } from './managers/InboxGiftEntitiesManager';
import { IInboxItemsManager, type InboxItemsManagerBase } from './managers/InboxItemsManagerBase';
import {
  CompensationCoinsInboxManager,
  GiftCouponsInboxManager,
  GoodsInboxManager,
  InvitesInboxManager,
  PromocodesInboxManager,
} from './managers/itemManagers';
import { CouponMultipliersManager } from './server/CouponMultipliersManager';
import { CouponsManager } from './server/CouponsManager';

export class InboxModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(CouponMultipliersManager).singleInstance();
    builder.registerType(CouponsManager).asSelf().as(ICouponsManager).as(IDeepLinkCoupons).singleInstance();
    builder.registerType(InboxTutorialVideoUrlProvider);
    builder.registerType(InboxLauncher).singleInstance().autoActivate();
    builder
      .registerType(InboxGiftEntitiesManager)
      .asSelf()
      .as(IInboxGiftEntitiesManager)
      .as(IUserCenterInbox)
      .singleInstance();

    // The inbox lists their items in this order.
    const managers: Class<InboxItemsManagerBase, []>[] = [
      CompensationCoinsInboxManager,
      CashbackLeprechaunBonusInboxManager,
      CashbackLoseSpinsBonusInboxManager,
      CashbackMaxWinBonusInboxManager,
      CashbackXLWinsBonusInboxManager,
      GoodsInboxManager,
      PromocodesInboxManager,
      CashbackLeprechaunPromoInboxManager,
      CashbackLoseSpinsPromoInboxManager,
      CashbackMaxWinPromoInboxManager,
      CashbackXLWinsPromoInboxManager,
      InvitesInboxManager,
      GiftCouponsInboxManager,
    ];
    for (const manager of managers) builder.registerType(manager).asSelf().as(IInboxItemsManager).singleInstance();
  }
}

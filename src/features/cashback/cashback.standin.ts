import { HOUR } from '#core/dates';
import { createBonus } from '#framework/api/bonus/NewBonusServiceApi.standin';
import { coins } from '#framework/api/rewards/BundlesApi.standin';
import { CashbackType } from '#framework/enums/CashbackType';
import { FeatureType } from '#framework/enums/FeatureType';
import { NewUserBonusType } from '#framework/enums/NewUserBonusType';
import { intoMachine, playable } from '#standin/features';
import { startCashback } from '../common/cashback/CashbackApi.standin';
import { endZazo } from './zazo/zazo.standin';

export default [
  playable({
    name: 'Cashback',
    level: 15,
    where:
      '"Show" starts two kinds. The button at the left of any machine tells of the one that ends first. What an earlier cashback has gathered waits in the inbox.',
    way: [
      'CashbackActivationPopup.okBtn',
      'InboxIcon.inboxButton',
      { press: 'InboxCoinsItem.collectBtn', withText: 'Your cashback is here!' },
      'InboxPopup.closeBtn',
      ...intoMachine,
      { see: 'CashbackTeaser' },
      { spins: 5 },
      'CashbackTeaser.teaserBtn',
      { see: 'CashbackTooltip' },
    ],
    switches: [FeatureType.Cashback],
    show: (player) => {
      endZazo(player); // The button would stay away while she sits in its place.
      startCashback(player, CashbackType.LoseSpins);
      startCashback(player, CashbackType.Leprechaun, { duration: HOUR, balance: 99_000 });
      createBonus(player, NewUserBonusType.CashbackMaxWin, [coins(25_000)]);
    },
  }),
];

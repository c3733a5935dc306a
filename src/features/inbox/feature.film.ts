import { DAY } from '#core/dates';
import { createBonus } from '#framework/api/bonus/NewBonusServiceApi.standin';
import { coins, treats } from '#framework/api/rewards/BundlesApi.standin';
import { NewUserBonusType } from '#framework/enums/NewUserBonusType';
import { SkuId } from '#framework/enums/SkuId';
import type { Player } from '#standin/Player';
import type { FeatureScenes } from '#test/features/scenes';

const inbox = 'InboxIcon.inboxButton';
const collect = { press: 'InboxCoinsItem.collectBtn', index: 0 } as const;
const goods = [collect, 1000, 'RewardsPopup.collectBtn', 2000] as const;

export default {
  Inbox: {
    goods: {
      prepare: (player: Player) => {
        const { Compensation } = NewUserBonusType;
        createBonus(player, Compensation, [treats(20)]);
        createBonus(player, Compensation, [{ skuId: SkuId.Collectibles, skuData: { packageId: 2 } }]);
        createBonus(player, Compensation, [{ skuId: SkuId.PalaceGoldies, skuData: { amount: 5 } }]);
        createBonus(player, Compensation, [
          { skuId: SkuId.XpMultiplier, skuData: { multiplier: 2, durationInMins: 30 } },
        ]);
        createBonus(player, Compensation, [coins(5000), { skuId: SkuId.Tokens, skuData: { amount: 5 } }]);
      },
      way: [inbox, collect, 3000, ...goods, ...goods, ...goods, ...goods, ...goods, 'InboxScene.collectAllBtn', 4000],
    },
  },
  'Gifts to friends': {
    nextDay: {
      way: [
        'ProfileTabButton.tabBtn',
        'UserProfilePopup.friendsBtn',
        'FriendsPopup.giftsBtn',
        'InboxScene.sendBtn',
        2000,
        'InboxTabPanel.closeBtn',
        'FriendsPopup.giftsBtn',
        2000,
        'InboxTabPanel.closeBtn',
        'FriendsPopup.closeBtn',
        'UserProfilePopup.closeBtn',
        (player: Player) => player.advanceClock(DAY),
        inbox,
        2000,
        'InboxPopup.giftsBtn',
        2000,
        'InboxScene.sendBtn',
        2000,
      ],
    },
  },
} satisfies FeatureScenes;

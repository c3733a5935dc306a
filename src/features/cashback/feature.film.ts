import { HOUR } from '#core/dates';
import { CashbackType } from '#framework/enums/CashbackType';
import { intoMachine } from '#standin/features';
import type { Player } from '#standin/Player';
import type { FeatureScenes } from '#test/features/scenes';
import { startCashback } from '../common/cashback/CashbackApi.standin';

const collect = [{ press: 'InboxCoinsItem.collectBtn', index: 0 }, 3000] as const;
export default {
  Cashback: {
    over: {
      prepare: (player) => startCashback(player, CashbackType.XLWins, { duration: HOUR, balance: 1 }),
      way: [
        'CashbackActivationPopup.okBtn',
        2000,
        ...intoMachine,
        { see: 'CashbackTeaser' },
        { spins: 5 },
        'CashbackTeaser.teaserBtn',
        6000,
        { spins: 45 },
        6000,
        'CashbackTeaser.teaserBtn',
        6000,
        (player: Player) => player.advanceClock(2 * HOUR),
        { spins: 1 },
        3000,
        'CashbackTeaser.teaserBtn',
        6000,
        'TopPanel.leftBtn',
        { stage: 'LobbyStage' },
        'InboxIcon.inboxButton',
        3000,
        ...collect,
        'RewardsPopup.collectBtn',
        ...collect,
        ...collect,
      ],
    },
  },
} satisfies FeatureScenes;

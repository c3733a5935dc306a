import { intoMachine } from '#standin/features';
import type { Player } from '#standin/Player';
import { gamesOf } from '#standin/slots/slotGame';
import type { StandInServer } from '#standin/StandInServer';
import type { FeatureScenes } from '#test/features/scenes';
import { lineWin } from '#test/machines/tapes';

const wins = (winType: string, winAmount: number) => (player: Player) => {
  const game = gamesOf(player.world as StandInServer).get(900)!;
  player.setNextOutcome('spin', { ...lineWin(game, winAmount), winType });
};
const spin = 'SlotFooterView.spinButton';

export default {
  'Super win': {
    kinds: {
      way: [
        ...intoMachine,
        'SuperWinIndicator.markBtn',
        1000,
        'SuperWinIndicator.markBtn',
        5000,
        wins('SuperWin', 50_000),
        spin,
        14_000,
        'ContestWelcomePopup.playBtn',
        wins('MegaWin', 25_000),
        spin,
        12_000,
        wins('SuperWin', 80_000),
        spin,
        5000,
        'SuperWinPopup.collectBtn',
        4000,
        'SuperWinIndicator.markBtn',
        1000,
      ],
    },
    left: {
      way: [
        ...intoMachine,
        wins('SuperWin', 50_000),
        spin,
        300,
        'TopPanel.leftBtn',
        { stage: 'LobbyStage' },
        3000,
        ...intoMachine,
        3000,
        'ContestWelcomePopup.playBtn',
        'SuperWinIndicator.markBtn',
        1000,
      ],
    },
  },
} satisfies FeatureScenes;

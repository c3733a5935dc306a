import { artItems, assetPack } from '#framework/api/assets/AssetsApi.standin';
import { barPositions, fillsBar, reopenBar } from '#framework/api/boardGames/BarAccumulationApi.standin';
import { XBlastGameItemType } from '#framework/api/boardGames/xBlastRecords';
import { pickBalanceOf, picksOf, spendPick } from '#framework/api/extraPicks/ExtraPickApi.standin';
import { type Unit, coins, grantReward } from '#framework/api/rewards/BundlesApi.standin';
import { DynamicAssetKey } from '#framework/enums/DynamicAssetKey';
import { FeatureType } from '#framework/enums/FeatureType';
import { MessageAction } from '#framework/enums/MessageAction';
import { answers } from '#standin/answers';
import { intoMachine, playable } from '#standin/features';
import { type Player, playerState } from '#standin/Player';
import { ErrorCodes, refuse } from '#standin/Refusal';
import { XBlastApi } from './XBlastApi';

const game = 'XBlast';
const itemsCount = 15;
const gemPrizes = [250_000, 500_000, 1_000_000];
const smallPrizes = [5000, 10_000, 25_000, 0];

interface Uncovered {
  position: number;
  type: XBlastGameItemType;
}
/** `cleared` counts the boards of all cycles. */
export const xBlastBoard = playerState('xBlastBoard', () => ({ cleared: 0, items: [] as Uncovered[] }));
const gemPrizeOf = (cleared: number) => coins(gemPrizes[cleared % gemPrizes.length]!);

/** A board's first pick always pays a little; the gem lies under any of the others. */
function draw(player: Player, cleared: number, uncovered: number): [XBlastGameItemType, Unit[]] {
  if (uncovered > 0 && player.random.next(itemsCount - uncovered) === 0) {
    return [XBlastGameItemType.FinalReward, [gemPrizeOf(cleared)]];
  }
  const prize = smallPrizes[uncovered > 0 ? player.random.next(smallPrizes.length) : 1]!;
  return prize ? [XBlastGameItemType.Reward, [coins(prize)]] : [XBlastGameItemType.Empty, []];
}

export default [
  answers(XBlastApi, {
    getBoardAsync: (_fields, player) => {
      const { cleared, items } = player.state(xBlastBoard);
      const place = cleared % gemPrizes.length;
      return {
        board: {
          id: place + 1,
          cycleId: 1 + Math.floor(cleared / gemPrizes.length),
          finalRewards: [gemPrizeOf(cleared)],
        },
        assetId: 1,
        lastBoard: place === gemPrizes.length - 1,
        itemsCount,
        items,
        extraPickBalance: pickBalanceOf(player, game),
      };
    },
    pickAsync: (fields, player) => {
      const position = Number(fields.position);
      const board = player.state(xBlastBoard);
      if (!(position >= 0 && position < itemsCount) || board.items.some((item) => item.position === position)) {
        refuse(ErrorCodes.BAD_REQUEST, 'there is no such covered item');
      }
      spendPick(player, game);
      reopenBar(player, game);
      const [type, units] = draw(player, board.cleared, board.items.length);
      if (type === XBlastGameItemType.FinalReward) Object.assign(board, { cleared: board.cleared + 1, items: [] });
      else board.items.push({ position, type });
      const rewards = units.map((unit) => grantReward(player, unit));
      return { item: { position, type, rewards }, extraPickUsed: true, extraPickBalance: pickBalanceOf(player, game) };
    },
  }),
  assetPack(DynamicAssetKey.Rush, {
    Art_Config_1: artItems({
      covers: [{ coverName: 'ROCK' }, { coverName: 'LOG' }, { coverName: 'ROCK' }, { coverName: 'BRICK' }],
      tutorialPages: [
        { imageName: 'MACHINE', text: 'Spin any machine to fill the bar.\nA full bar gives you picks.' },
        { imageName: 'PICK', text: 'Each pick blasts one cover away.\nMost of them hide coins.' },
        { imageName: 'GEM', text: 'Find the gem to win the big prize\nand to reach the next board.' },
      ],
    }),
    Art_Assets_1: artItems({
      ROCK: '/assets/XBlast/rock.png',
      LOG: '/assets/XBlast/wood.png',
      BRICK: '/assets/XBlast/brick.png',
      LOGO: '/assets/XBlast/firecracker.png',
      PICK: '/assets/XBlast/pick.png',
      GEM: '/assets/XBlast/gem-stone.png',
      MACHINE: '/assets/XBlast/slot-machine.png',
      OUT_OF_PICKS_LINE_1: 'You have used all your picks.',
      OUT_OF_PICKS_LINE_2: 'Get more now, or spin to fill the bar.',
      OUT_OF_PICKS_LINE_3: 'The gem is waiting!',
      OUT_OF_PICKS_LINE_1_PP: 'You have used all your picks.',
      OUT_OF_PICKS_LINE_2_PP: 'Spin to fill the bar again.',
      GO_NEXT_BOARD_LINE_1: 'You found the gem!',
      GO_NEXT_BOARD_LINE_2: 'The next gem is worth even more.',
      GO_NEXT_CYCLE_LINE_1: 'You have found every gem!',
      GO_NEXT_CYCLE_LINE_2: 'The boards are covered again.',
      WELCOME_LINE_1: 'Spins fill the bar and give you picks.',
      WELCOME_LINE_2: 'Blast the covers away to find the gem!',
      WIDGET_LABEL: 'Spin to fill the bar and get picks',
      WIDGET_FULL_LABEL: 'You have picks. Blast for the gem!',
    }),
  }),
  fillsBar(game, 5),
  playable({
    name: 'XBlast',
    level: 8,
    introduction: {
      of: 'firecracker',
      title: 'XBlast is open!',
      text: 'Spins fill its bar, and a full bar gives five picks. Its panel stands at the left of any machine.',
      button: 'To a machine',
      action: MessageAction.OpenMachine,
    },
    where: 'The panel at the left of any machine. A full bar gives five picks.',
    way: [
      ...intoMachine,
      { see: 'XBlastProgressionPanel' },
      { spins: 1 },
      { see: 'XBlastGameSheet' },
      'XBlastGameSheet.infoBtn',
      'XBlastTutorial.nextBtn',
      'XBlastTutorial.backBtn',
      'XBlastTutorial.closeBtn',
      'XBlastGameSheet.item_7',
      'XBlastGameSheet.extraPickBtn',
      'ExtraPicksPopup.closeBtn',
      'XBlastGameSheet.closeBtn',
    ],
    switches: [
      FeatureType.BlastGameFeature,
      FeatureType.XBlast2,
      FeatureType.BlastGameTutorial,
      FeatureType.OpenExtraPicksFromUi,
    ],
    rivals: 'board games',
    show: (player) => {
      player.state(barPositions)[game] = 99;
      player.state(xBlastBoard).items = [];
      picksOf(player, game).free = Math.min(picksOf(player, game).free, 10);
    },
  }),
];

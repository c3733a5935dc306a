import {
  box,
  button,
  column,
  container,
  label,
  picture,
  row,
  scene,
  series,
  sound,
  sparks,
  states,
  text,
  timed,
} from '#engine/scene/contract';
import { amount, bare, shining, thing, turningRays } from '#engine/scene/pieces';

const side = 420;
const clear = (width: number, height: number) => bare(width, height, { pin: 'center' });
const icon = (of: string, ...shownIn: string[]) => thing(of, 54, { shownIn });
const halo = (tint: 'gold' | 'white', state: string) =>
  picture('glow', { size: [130, 130], tint, pin: 'center', shownIn: [state] });

export const advertisingWheel = scene({
  path: 'Advertising/Wheel/scene.object',
  root: 'popup',
  title: 'Video Wheel',
  nodes: {
    whole: row(
      { gap: 24 },
      {
        frame: box(
          { size: [side, side + 16] },
          {
            wheelTransform: container({
              face: picture({ of: 'machine wheel 8' }, { size: [side, side], at: [0, 0] }),
              wedges: series(
                'wedge_{0}',
                8,
                states(['COLOR_1', 'COLOR_2', 'SPECIAL_REWARD', 'JACKPOT'], {
                  jackpot: halo('gold', 'JACKPOT'),
                  special: halo('white', 'SPECIAL_REWARD'),
                  wedgeText: text('25K', { size: [110, 34], fontSize: 27, color: 'text', pin: 'top' }),
                  kindStates: states(['Coins', 'SpecialCoins', 'Jackpot', 'Chest', 'CraftBox', 'Booster'], {
                    coins: icon('coin', 'Coins'),
                    bag: icon('money bag', 'SpecialCoins'),
                    chest: icon('treasure chest', 'Jackpot'),
                    cards: icon('joker', 'Chest'),
                    food: icon('takeout box', 'CraftBox'),
                    booster: icon('rocket', 'Booster'),
                  }).with({ size: [54, 54], pin: 'bottom', flow: 'stack' }),
                }).with({ size: [110, 92], at: [0, 0] }),
              ),
            }).with({ size: [side, side], at: [0, 16] }),
            hub: picture({ of: 'yellow circle' }, { size: [96, 96], pin: 'center', at: [0, 8] }),
            emblem: thing('clapper board', 54, { pin: 'center', at: [0, 6] }),
            pointer: thing('round pushpin', 52, { pin: 'top', at: [0, -10] }),
            winStates: timed(
              { Hide: 0, Win: 1000, BigWin: 1800 },
              {
                nodes: {
                  rays: turningRays(300, { shownIn: ['BigWin'] }),
                  sparks: sparks({ size: [150, 150], pin: 'center' }),
                },
              },
            ).with({ size: [150, 150], pin: 'top', at: [0, 16] }),
          },
        ),
        invitation: column(
          { gap: 16 },
          {
            gift: thing('wrapped gift', 130, { motion: 'float' }),
            words: label('Thanks for watching!\nEvery wedge wins', { size: [220, 60], fontSize: 21 }),
            spinBtn: button('Up', 'Dis').with({ size: [200, 58], fontSize: 28, tint: 'go' }),
          },
        ),
      },
    ),
    tickSound: sound(),
    spinButtonStopSound: sound(),
    winSound: sound(),
  },
});

export const advertisingRewardPopup = scene({
  path: 'Advertising/Wheel/rewardPopup.object',
  root: 'popup',
  title: 'You Won!',
  nodes: {
    body: column(
      { gap: 16 },
      {
        rewardStates: states(['Goods', 'Coins'], {
          coins: column(
            { gap: 8, pin: 'center', shownIn: ['Coins'] },
            {
              bag: shining('money bag', 150),
              prize: amount('coin', 'coinsText', text('250,000', { size: [170, 48], fontSize: 40, color: 'gold' })),
            },
          ),
          rays: turningRays(340, { shownIn: ['Goods'] }),
          craftBoxHolder: clear(200, 200),
          chestHolder: clear(200, 200),
          otherRewardHolder: clear(200, 200),
          coinsHolder: clear(60, 60),
        }).with({ size: [420, 220] }),
        endStates: timed(
          { Idle: 0, End: 200, CoinsEnd: 200 },
          { nodes: { collectBtn: button().with({ size: [230, 58], fontSize: 28 }) } },
        ),
      },
    ),
    closeBtn: button(),
  },
});

const names = [
  'DoubleXpBig',
  'TripleXpBig',
  'MegaLobbyBonusBig',
  'DoubleFriendsGiftBig',
  'TripleFriendsGiftBig',
  'ExpressLobbyBonusBig',
] as const;
const pictures = [
  'star: XP x2',
  'star: XP x3',
  'ferris wheel: MEGA',
  'wrapped gift: x2',
  'wrapped gift: x3',
  'rocket: EXPRESS',
];

export const advertisingRewardIcon = scene({
  path: 'IronSource/RewardIcons/{wheelXp}.object',
  args: names,
  max: 10,
  size: [200, 200],
  nodes: {
    nameStates: states(names, {
      pictures: box(
        { size: [150, 150], flow: 'stack' },
        Object.fromEntries(names.map((name, index) => [name, thing(pictures[index]!, 150, { shownIn: [name] })])),
      ),
    }).with({ size: [200, 150], pin: 'top' }),
    minutesText: text('{0} minutes', { size: [200, 40], fontSize: 30, color: 'gold', pin: 'bottom' }),
  },
});

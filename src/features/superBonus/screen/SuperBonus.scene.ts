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
  sparks,
  sprite,
  states,
  text,
  timed,
} from '#engine/scene/contract';
import type { Looks } from '#engine/scene/looks';
import { amount, bare, shining, thing, turningRays } from '#engine/scene/pieces';

export const wheelSide = 440;
export const innerSide = 224;

/** A node that only real art fills, with light or sound. */
const cue = <const L extends readonly string[]>(...list: L) => states(list).with({ size: [1, 1], at: [0, 0] });
const line = (words: string, fontSize: number, width = 270, looks?: Looks) =>
  text(words, { size: [width, Math.round(1.25 * fontSize)], fontSize, color: 'text', ...looks });
const gold = (words: string, fontSize: number, width: number) => line(words, fontSize, width, { color: 'gold' });
const big = { size: [230, 54], fontSize: 26, tint: 'go' } as const;
const priced = (words: string) => button('Up', 'UP_5', 'DIS_2').with({ ...big, label: words });
const page = <const N extends Parameters<typeof column>[1]>(state: string, nodes: N) =>
  column({ gap: 8, pin: 'center', shownIn: [state] }, nodes);
const pocket = <const N extends Parameters<typeof column>[1]>(width: number, nodes: N) =>
  states(['violet', 'red'], {
    violet: picture('pill', { size: [width, 34], pin: 'center' }),
    ...nodes,
  }).with({ size: [width, 34], flow: 'stack' });

const wheel = box(
  { size: [wheelSide, wheelSide] },
  {
    wheelStates: timed(
      { REGULAR_WHEEL: 0, GOLDEN_WHEEL: 300 },
      { nodes: { rays: turningRays(620, { shownIn: ['GOLDEN_WHEEL'] }) } },
    ).with({ size: [wheelSide, wheelSide], at: [0, 0] }),
    outerRing: container({
      face: picture({ of: 'machine wheel 12' }, { size: [wheelSide, wheelSide], at: [0, 0] }),
      outerSectors: series(
        'outerSector_{0}',
        12,
        container({
          coinsText: line('25K', 24, 84).with({ at: [0, 0] }),
          sectorStates: states(['Coins', 'Gold', 'Dice'], {
            coin: thing('coin', 32, { shownIn: ['Coins'] }),
            bag: thing('money bag', 42, { shownIn: ['Gold'] }),
            die: thing('game die', 40, { shownIn: ['Dice'] }),
          }).with({ size: [84, 42], at: [0, 30], flow: 'stack' }),
        }).with({ size: [84, 72], at: [0, 0] }),
      ),
    }).with({ size: [wheelSide, wheelSide], at: [0, 0] }),
    innerRing: container({
      face: picture({ of: 'machine wheel 6' }, { size: [innerSide, innerSide], at: [0, 0] }),
      innerSectors: series('innerSector_{0}', 6, line('x2', 32, 64).with({ at: [0, 0] })),
    }).with({ size: [innerSide, innerSide], at: [108, 108] }),
    centerAnimation: timed(
      { Idle: 0, show2: 500 },
      {
        nodes: {
          hub: picture({ of: 'yellow circle' }, { size: [84, 84], pin: 'center' }),
          star: thing('star', 54, { pin: 'center', motion: 'springIn', movesIn: ['show2'] }),
        },
      },
    ).with({ size: [84, 84], pin: 'center' }),
    sectorGlowStates: states(['Hide', 'SHOW_SECTOR_GLOW'], {
      glow: picture('glow', { size: [150, 230], tint: 'gold', opacity: 0.55, pin: 'center', motion: 'pulse' }),
      sparks: sparks({ size: [110, 170], pin: 'center' }),
    }).with({ size: [110, 170], pin: 'top' }),
    ballAnimationStates: states(['BALL_IDLE', 'BALL_STOP', 'Hide'], {
      ball: sprite({ of: 'white circle' }, { size: [28, 28], at: [398, 398] }),
    }).with({ size: [wheelSide, wheelSide], at: [0, 0] }),
  },
);

const dicePanel = states(['Hide', 'intro', 'collectDice', 'collectTimeDD', 'outro'], {
  panel: column(
    { look: 'tile', size: [290, 128], gap: 2, padding: 4, pin: 'center' },
    {
      name: label('Dice jackpot', { size: [200, 22], fontSize: 18, color: 'text' }),
      prize: amount('coin', 'prizeRewardValue', gold('250,000', 28, 160)),
      score: row(
        { gap: 2 },
        {
          die: thing('game die', 30),
          goldenPanelSum: timed(
            { Idle: 0, COLLECT_DICE: 500 },
            {
              nodes: {
                currentDiceValue: line('0', 24, 34, { shownIn: ['Idle'] }),
                currentDiceValueAfterRoll: line('0', 24, 34, { shownIn: ['COLLECT_DICE'], motion: 'springIn' }),
              },
            },
          ).with({ size: [34, 30], flow: 'stack' }),
          of: label('of', { size: [22, 24], fontSize: 18 }),
          diceTargetValue: line('15', 24, 34),
        },
      ),
      timerStates: states(['Hide', 'Days', 'Hours'], {
        daysText: line('2d 05h', 17, 100, { shownIn: ['Days'] }),
        clock: row(
          { gap: 0, shownIn: ['Hours'] },
          {
            hoursText: line('00', 17, 32),
            colon: label(':', { size: [5, 20], fontSize: 17 }),
            minutesText: line('00', 17, 26),
            dots: label(':', { size: [5, 20], fontSize: 17 }),
            secondsText: line('00', 17, 26),
          },
        ),
      }).with({ size: [110, 22], flow: 'stack' }),
    },
  ),
  diceInfoBtn: button().with({ label: 'i', tint: 'raised', size: [44, 44], padding: 0, pin: 'topRight', at: [4, 4] }),
}).with({ size: [290, 128] });

export const superBonusScreen = scene({
  path: 'SuperBonus/Main/scene.object',
  root: 'popup',
  title: 'Super Bonus',
  nodes: {
    whole: row(
      { gap: 16 },
      {
        wheel,
        side: column(
          { gap: 8 },
          {
            goldenWheelLogo: timed(
              { Hide: 0, NewLogo: 0, INTRO: 400, TopGolden: 0, outro: 200 },
              { nodes: { words: picture({ words: 'Golden Wheel' }, { size: [230, 36] }) } },
            ).with({ size: [230, 36] }),
            diceDeluxeStates: dicePanel,
            callToActionStates: states(
              [
                'Wait',
                'Play',
                'SpinNow',
                'Collect',
                'Roll',
                'JackpotWin',
                'JackpotBusted',
                'SpinFor',
                'SPIN_NOW_RECOVERY_DISAPPEAR',
              ],
              {
                waiting: column(
                  { gap: 8, pin: 'center', shownIn: ['Wait', 'SPIN_NOW_RECOVERY_DISAPPEAR'] },
                  {
                    clover: thing('four leaf clover', 110, { motion: 'float' }),
                    words: label('Good luck!', { fontSize: 26 }),
                  },
                ),
                invitation: column(
                  { gap: 8, pin: 'center', shownIn: ['Play', 'SpinNow'] },
                  {
                    chest: thing('treasure chest', 84),
                    words: label('Win up to', { size: [200, 24], fontSize: 20 }),
                    most: amount('coin', 'maxWinText', gold('1,000,000', 30, 170)),
                    tierText: line('Your status pays x{0}', 15),
                    buttons: box(
                      { size: big.size, flow: 'stack' },
                      {
                        playBtn: priced('Spin').with({ shownIn: ['Play'] }),
                        spinNowBtn: priced('Spin now').with({ shownIn: ['SpinNow'] }),
                      },
                    ),
                  },
                ),
                win: page('Collect', {
                  words: picture({ words: 'You won' }, { size: [220, 56], motion: 'springIn' }),
                  formula: row(
                    { gap: 6 },
                    {
                      textPocketBackground: pocket(110, { wheelRewardText: line('25K', 24, 100) }),
                      times: label('x', { size: [16, 28], fontSize: 22 }),
                      multiplierBackground: pocket(60, { wheelMultiplierText: line('2', 24, 50) }),
                    },
                  ),
                  total: amount('coin', 'winDialogAmount', gold('1,000,000', 36, 200)),
                  collectBtn: button('Up', 'Dis').with(big),
                }),
                roll: page('Roll', {
                  diceSpotlight: timed(
                    { Idle: 0, OUTRO: 300 },
                    { nodes: { diceAnimationPlaceholder: bare(120, 120) } },
                  ).with({ size: [120, 120] }),
                  remainingText: line('{0} more to the jackpot', 20),
                  rollBtn: button('Up', 'Dis').with(big),
                }),
                jackpot: page('JackpotWin', {
                  chest: shining('treasure chest', 100),
                  words: picture({ words: 'Jackpot!' }, { size: [220, 52] }),
                  jackpotCollectWinBtn: button('Up', 'Dis').with({ ...big, label: 'Collect' }),
                }),
                busted: page('JackpotBusted', {
                  bag: thing('money bag', 90),
                  words: label('Over the target!\nA share is still yours', { size: [270, 56], fontSize: 20 }),
                  jackpotCollectBustedBtn: button('Up', 'Dis').with({ ...big, label: 'Collect' }),
                }),
                offer: column(
                  { gap: 4, pin: 'center', shownIn: ['SpinFor'] },
                  {
                    words: picture({ words: 'Go gold!' }, { size: [180, 38] }),
                    why: label('A wheel with richer wedges', { size: [270, 22], fontSize: 18 }),
                    benefitsHolder: bare(270, 70),
                    oldCostText: line('Was {0}', 16),
                    spinForBtn: priced('').containing({ priceText: line('Spin for {0}', 24, 210) }),
                    noThanksBtn: button().with({ label: 'No thanks', tint: 'raised', size: [160, 44] }),
                  },
                ),
              },
            ).with({ size: [290, 260], flow: 'stack' }),
          },
        ),
      },
    ),
    coinsPlaceholder: bare(60, 60, { pin: 'center', at: [230, 90] }),
    ballStopWinSounds: cue('Idle', 'INIT', 'BALL_STOP_WIN_2'),
    soundTypeStates: cue('Idle', 'GOLD_SOUND'),
    wheelEffectsStates: cue('Idle', 'ANIM_CENTER_STATE'),
    diceMultiplierBackground: cue('violet', 'red'),
    tableBackgroundStates: cue('Idle', 'outroGW'),
    wheelAnimationStates: cue('Idle', 'outroFinal'),
    wheelTopAnimationStates: cue('Idle', 'outroFinal'),
    infoStates: cue('Idle', 'introInfo', 'outroInfo'),
    backgroundTypeStates: cue('Idle', 'goldenBGOutro'),
    closeBtn: button(),
  },
});

const notice = (name: string, title: string, about: string, words: string) =>
  scene({
    path: `SuperBonus/SuperBonusPopups/scene${name}.object`,
    root: 'popup',
    title,
    about,
    nodes: {
      body: column(
        { gap: 16 },
        {
          words: label(words, { size: [460, 84], fontSize: 21, lines: 3 }),
          okBtn: button().with({ ...big, label: 'Got it' }),
        },
      ),
    },
  });
export const goldenWheelWalkthrough = notice(
  'GoldenWheelWalkthroughPopup',
  'Golden Wheel',
  'ferris wheel',
  'Every wedge of the golden wheel pays more, and more of them carry a die.',
);
export const diceTutorial = notice(
  'DiceTutorial',
  'Dice Jackpot',
  'game die',
  'Each die you land on is rolled and added up. Meet the target exactly to win the jackpot. Go over it, and you win a share.',
);
export const diceExpiration = notice(
  'DiceExpiration',
  'Time Is Up',
  'alarm clock',
  'Your dice have run out of time. The next die starts a new jackpot.',
);

export const areYouSure = scene({
  path: 'SuperBonus/SuperBonusPopups/sceneSuperBonusAreYouSure.object',
  root: 'popup',
  title: 'Are You Sure?',
  about: 'ferris wheel',
  nodes: {
    body: column(
      { gap: 8 },
      {
        words: label('The golden wheel can win you', { size: [440, 28], fontSize: 22 }),
        stake: amount('coin', 'amountText', gold('1,000,000', 36, 220)),
        diceStates: states(['Hide', 'DiceActive'], {
          timer: amount('game die', 'timerText', line('00:00:00', 20, 110)),
        }).with({ size: [200, 30] }),
        buttons: row(
          { gap: 16 },
          {
            areYouSureCloseBtn: button().with({ ...big, size: [180, 54], label: 'Leave', tint: 'raised' }),
            goGoldBtn: button().with({ ...big, label: 'Go gold' }),
          },
        ),
      },
    ),
    closeBtn: button(),
  },
});

export const dieRoll = scene({
  path: 'SuperBonus/Dice/dieRoll.object',
  size: [120, 120],
  nodes: {
    dieStates: timed(
      { Idle: 0, Rolling: 900, Rolled: 900 },
      {
        nodes: {
          die: thing('game die', 100, {
            pin: 'center',
            shownIn: ['Idle', 'Rolling'],
            motion: ['shake', 'pulse'],
            movesIn: ['Rolling'],
          }),
          face: box(
            { look: 'tile', tint: 'stop', size: [96, 96], pin: 'center', shownIn: ['Rolled'], motion: 'springIn' },
            { outcomeText: line('6', 64, 80) },
          ),
        },
      },
    ).with({ size: [120, 120] }),
  },
});

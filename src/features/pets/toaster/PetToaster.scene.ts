import { box, button, label, picture, row, scene, sparks, states, text, timed } from '#engine/scene/contract';
import { bare, thing } from '#engine/scene/pieces';
import { clockNodes } from '../../common/scene/clockNodes';

const pill = [124, 38] as const;
const panel = [250, 104] as const;
const treats = () => ({
  bone: thing('bone', 26),
  treatsText: text('0', { size: [46, 28], fontSize: 20, color: 'gold' }),
});
/** The pet cannot take more treats. */
const full = () =>
  timed(
    { Outro: 100, Intro: 200 },
    { nodes: { full: label('Full!', { look: 'badge', size: [50, 22], fontSize: 14, at: [0, 0] }) } },
  ).with({ size: [50, 22], at: [78, 26], overlaps: true });
const clock = clockNodes(17, [26, 22]);

/** The pet's treats beside the reels. Opened, it tells what the next milestone gives. */
export const petToaster = scene({
  path: 'PetCommon/NewToaster/toaster.object',
  max: 2,
  size: pill,
  flow: 'stack',
  nodes: {
    toasterStates: timed(
      { EMPTY: 0, MINIMIZED: 0, EMPTY_TO_MAXIMIZED: 300, MINIMIZED_TO_MAXIMIZED: 200, MAXIMIZED_TO_EXPANDED: 200 },
      {
        nodes: {
          small: row(
            {
              look: 'pill',
              size: pill,
              gap: 3,
              padding: 0,
              shownIn: ['MINIMIZED', 'EMPTY_TO_MAXIMIZED', 'MINIMIZED_TO_MAXIMIZED', 'MAXIMIZED_TO_EXPANDED'],
            },
            {
              pet: thing('dog face', 32),
              ...treats(),
            },
          ),
          toasterBtn: button().with({ look: 'none', label: '', size: pill, at: [0, 0] }),
        },
      },
    ).with({ size: pill, flow: 'stack' }),
    notification: timed(
      { Off: 0, TreatsAnimation: 500 },
      {
        events: { startAnimation: 'TreatsAnimation' },
        nodes: { bones: sparks({ size: pill, pin: 'center', shownIn: ['TreatsAnimation'] }) },
      },
    ).with({ size: pill, at: [0, 0], briefly: ['TreatsAnimation'] }),
    panelPlace: box(
      { size: panel, at: [0, 44], overlaps: true },
      {
        panelStates: timed(
          { Hide: 150, Show: 200 },
          {
            nodes: {
              window: box(
                { look: 'window', size: panel, flow: 'stack' },
                {
                  toasterBackground: bare(54, 54, { at: [10, 12] }),
                  words: text('25 more treats', { size: [112, 46], lines: 2, fontSize: 16, at: [68, 10] }),
                  milestoneHolder: bare(60, 50, { at: [182, 10] }),
                  timerStates: states(['On', 'Off'], {
                    time: row({ gap: 0, size: [130, 26] }, { alarm: thing('alarm clock', 22), ...clock }),
                  }).with({ size: [130, 26], at: [8, 70] }),
                  boosterStates: states(['Off', 'On'], {
                    twice: row(
                      { gap: 2, size: [50, 26] },
                      { rocket: thing('rocket', 22), two: label('x2', { size: [24, 22], fontSize: 16 }) },
                    ),
                  }).with({ size: [50, 26], at: [140, 70] }),
                  openBtn: button().with({ look: 'none', label: '', size: panel, at: [0, 0] }),
                  closeBtn: button().with({ size: [30, 30], label: '×', fontSize: 20, padding: 0, at: [214, 68] }),
                },
              ),
            },
          },
        ).with({ size: panel, flow: 'stack' }),
      },
    ),
    maxedOutStates: full(),
    bubbleChatHolder: bare(200, 76, { at: [-40, 44], overlaps: true }),
  },
});

/** Holds the toaster in the lobby, where it shows for a moment only. */
export const petLobbyToaster = scene({
  path: 'PetCommon/NewToaster/lobby.object',
  root: 'screen',
  nodes: { toasterHolder: bare(...pill, { pin: 'topRight', at: [140, 66] }) },
});

/** Takes the toaster's place while the pet is being washed: the coins that it saves, and the time left. */
export const petWashMeToaster = scene({
  path: 'PetCommon/NewToaster/washMeToaster.object',
  size: pill,
  flow: 'stack',
  nodes: {
    visibleStates: timed(
      { Hide: 200, Show: 200 },
      {
        nodes: {
          plate: picture('pill', { size: pill, at: [0, 0], tint: 'accent' }),
          backgroundHolder: bare(30, 30, { at: [2, 4] }),
          characterHolder: bare(36, 34, { at: [2, 2] }),
          timerContainer: timed(
            { Timer: 0, Rotation: 0, Treats: 0, TimerExpired: 300 },
            {
              nodes: {
                time: row({ gap: 0, size: [84, 24], at: [38, 7], shownIn: ['Timer'] }, clock),
                coins: row(
                  { gap: 2, size: [84, 28], at: [38, 5], shownIn: ['Rotation'] },
                  {
                    coin: thing('coin', 22),
                    balanceText: text('0', { size: [58, 24], fontSize: 16, color: 'gold' }),
                  },
                ),
                treats: row({ gap: 2, size: [84, 28], at: [38, 5], shownIn: ['Treats'] }, treats()),
                over: label('Clean!', { size: [80, 26], fontSize: 17, at: [38, 6], shownIn: ['TimerExpired'] }),
              },
            },
          ).with({ size: pill, flow: 'stack', at: [0, 0] }),
          coinsAnimationContainer: timed(
            { Off: 0, CoinsAnimation: 600 },
            {
              events: { startAnimation: 'CoinsAnimation' },
              nodes: { glitter: sparks({ size: pill, pin: 'center', shownIn: ['CoinsAnimation'] }) },
            },
          ).with({ size: pill, at: [0, 0], briefly: ['CoinsAnimation'] }),
          toasterBtn: button().with({ look: 'none', label: '', size: pill, at: [0, 0] }),
        },
      },
    ).with({ size: pill, flow: 'stack' }),
    expanded: timed(
      { Hide: 150, Show: 200 },
      {
        nodes: {
          window: row(
            { look: 'window', size: [230, 60], gap: 4, padding: 4 },
            {
              coin: thing('coin', 34),
              fullBalanceText: text('0', { size: [110, 30], fontSize: 22, color: 'gold' }),
              smallTimeText: text('00:00:00', { size: [64, 22], fontSize: 14 }),
            },
          ),
        },
      },
    ).with({ size: [230, 60], at: [-40, 44], overlaps: true }),
    maxedOutStates: full(),
    bubbleChatHolder: bare(200, 76, { at: [-40, 108], overlaps: true }),
  },
});

/** The pet in its tub. */
export const petToasterCharacter = scene({
  path: 'Pet/WashMeToaster{Puppy}/pet.object',
  size: [36, 34],
  flow: 'stack',
  nodes: {
    pet: thing('dog face', 28, { at: [4, 0], motion: 'float' }),
    foam: thing('bubbles', 24, { at: [8, 16] }),
  },
});

/** They rise over the machine while the pet is being washed. */
export const petWashMeBubbles = scene({
  path: 'PetCommon/NewToaster/bubbles.object',
  root: 'screen',
  nodes: {
    foam: row(
      { size: ['fill', 260], pin: 'bottom', gap: 60 },
      Object.fromEntries(
        [90, 130, 70, 110, 84, 124].map((side, index) => [
          `bubble${index}`,
          thing('bubbles', side, { motion: 'float' }),
        ]),
      ),
    ),
  },
});

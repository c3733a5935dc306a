/*
 * Describes the banner of the race as three scenes: the strip of water, the ship and a milestone.
 * The strip holds empty areas for ships and milestones, which are placed there from outside, and a
 * notice for the time between voyages. What changes is expressed by named states: a node with
 * `shownIn` is visible in the states it lists, so these names must match those of the `states` or
 * `timed` group around it.
 */
import { box, button, column, label, row, scene, states, text, timed } from '#engine/scene/contract';
import { bare, thing } from '#engine/scene/pieces';
import { bannerSize } from './VurevidMainScreen.scene';

const waveSide = 54;
/**
 * One wave more than the width needs, because the row starts 20 to the left of the edge. A width
 * of 540 gives 10 + 1 = 11 waves, the last ending at 11 * 54 - 20 = 574; with 10 the row would
 * stop at 520 and leave a gap.
 */
const waveCount = Math.ceil(bannerSize[0] / waveSide) + 1;

/** The way of the team's ship, past the milestones. */
export const vurevidBanner = scene({
  path: 'Vurevid/Banner/banner.object',
  size: bannerSize,
  nodes: {
    milestonesHolder: bare(...bannerSize, { at: [0, 0], overlaps: true }),
    waves: box(
      { size: [...bannerSize], at: [0, 0], motion: 'float', overlaps: true },
      Object.fromEntries(
        Array.from({ length: waveCount }, (_none, index) => [
          `wave${index}`,
          thing('water wave', waveSide, { at: [index * waveSide - 20, bannerSize[1] - 40] }),
        ]),
      ),
    ),
    shipHolder: bare(...bannerSize, { at: [0, 0], overlaps: true }),
    missionStates: states(['Active', 'Inactive'], {
      pause: row(
        { look: 'pill', size: [370, 40], pin: 'center', gap: 6, padding: 4, shownIn: ['Inactive'] },
        {
          clock: thing('alarm clock', 28),
          nextMissionText: text('The next voyage begins in 05:12:33', { size: [320, 28], fontSize: 18 }),
        },
      ),
    }).with({ size: [370, 40], at: [0, 168] }),
  },
});

export const shipSize = [84, 96] as const;
/**
 * The width, 84, is also the height of the square button. In a scene 96 high that leaves 12 below
 * it, so the score, 24 high and pinned to the bottom, covers the lowest 12 of the ship.
 */
const [shipSide] = shipSize;
/**
 * The ship floats all the time, while the group around it hops only in `Cheer`, which lasts 500
 * against 0 for `Sail`.
 */
export const vurevidShip = scene({
  path: 'Vurevid/Banner/ship.object',
  size: shipSize,
  nodes: {
    shipStates: timed(
      { Sail: 0, Cheer: 500 },
      {
        nodes: {
          shipBtn: button()
            .with({ look: 'none', size: [shipSide, shipSide], padding: 0, pin: 'top', at: [0, 0] })
            .containing({ ship: thing('sailboat', shipSide, { motion: 'float' }) }),
          scoreText: text('240', {
            look: 'pill',
            size: [64, 24],
            fontSize: 16,
            color: 'gold',
            pin: 'bottom',
            at: [0, 0],
          }),
        },
      },
    ).with({ size: shipSize, motion: 'hop', movesIn: ['Cheer'] }),
  },
});

/**
 * Shared by the three remarks of a milestone's tooltip. They can lie on the same spot, since each
 * is shown in a different state.
 */
const remark = { size: [176, 26], fontSize: 17, color: 'gold', pin: 'center' } as const;
/**
 * The tooltip, 190 wide, is wider than this size and reaches beyond it, which is why it is marked
 * as overlapping.
 */
export const milestoneSize = [136, 156] as const;
/**
 * A picture for one state of a milestone, in the same corner as the others, so a change of state
 * seems to swap it in place. A missed treasure is dimmed to 0.7. The one ready to be claimed does
 * not use this helper, as it is larger, 62 instead of 50, and pulses.
 */
const treasure = (of: string, state: string, opacity = 1) =>
  thing(of, 50, { pin: 'bottomLeft', at: [6, 0], shownIn: [state], opacity });

/** An island with a treasure. */
export const vurevidMilestone = scene({
  path: 'Vurevid/Banner/milestone.object',
  max: 4,
  size: milestoneSize,
  nodes: {
    milestoneBtn: button()
      .with({ look: 'none', size: [124, 120], padding: 0, pin: 'bottom', at: [0, 0] })
      .containing({
        ground: thing('desert island', 100, { pin: 'bottom' }),
        milestoneUi: states(['TargetAmount', 'Completed', 'NoEligible', 'ClaimButton'], {
          target: treasure('treasure chest', 'TargetAmount'),
          taken: treasure('check mark button', 'Completed'),
          missed: treasure('locked', 'NoEligible', 0.7),
          ready: thing('treasure chest', 62, { pin: 'bottomLeft', shownIn: ['ClaimButton'], motion: 'pulse' }),
        }).with({ size: [120, 80], pin: 'bottom', at: [0, 18] }),
      }),
    amountText: text('1,000', { look: 'pill', size: [78, 26], fontSize: 17, pin: 'bottom', at: [0, 0] }),
    claimStates: states(['Hide', 'Show'], {
      claimBtn: button().with({
        size: [116, 44],
        fontSize: 21,
        tint: 'go',
        padding: 0,
        pin: 'center',
        shownIn: ['Show'],
      }),
    }).with({ size: [116, 44], pin: 'top', at: [0, 0] }),
    milestoneInfoTooltip: timed(
      { Hide: 150, Show: 150 },
      {
        nodes: {
          bubble: column(
            { look: 'window', size: [190, 112], gap: 0, padding: 6, pin: 'center', shownIn: ['Show'] },
            {
              rewardItems: bare(176, 66),
              content: states(['RewardInfoLeft', 'RewardCollected', 'RewardMissed'], {
                deltaText: text('{0} to go', { ...remark, shownIn: ['RewardInfoLeft'] }),
                collected: label('Collected!', { ...remark, shownIn: ['RewardCollected'] }),
                missed: label('Score more to get it!', { ...remark, shownIn: ['RewardMissed'] }),
              }).with({ size: [176, 26] }),
            },
          ),
        },
      },
    ).with({ size: [190, 112], pin: 'top', at: [0, 4], overlaps: true }),
  },
});

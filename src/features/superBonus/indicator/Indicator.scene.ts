import { box, button, label, picture, scene, sprite, states, text, timed } from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';

const whole = { size: [56, 56], pin: 'center' } as const;
/** It fits between the last reel and the widgets. */
const bubbleSize = [104, 84] as const;
const words = { size: [98, 76], fontSize: 14, color: 'text', lines: 4 } as const;

export const wheelIcon = scene({
  path: 'SuperBonus/Indicator/wheel.object',
  size: [64, 64],
  nodes: {
    dockStates: timed(
      { Hide: 0, Docked: 200, Disabled: 200, Undocked: 200 },
      {
        nodes: {
          glow: picture('glow', { size: [110, 110], tint: 'gold', pin: 'center', shownIn: ['Undocked'] }),
          ground: picture('tile', { size: [64, 64], pin: 'center' }),
          spinStates: timed(
            { NoSpin: 0, SpinOnce: 600, SpinAlways: 0 },
            { nodes: { wheel: thing('ferris wheel', 52, { motion: 'pulse', movesIn: ['SpinOnce', 'SpinAlways'] }) } },
          ).with({ ...whole, briefly: ['SpinOnce'] }),
          badgeStates: states(['Plain', 'Dice', 'GoldenSale', 'DiceAndGoldenSale'], {
            die: thing('game die', 22, { pin: 'topRight', shownIn: ['Dice', 'DiceAndGoldenSale'] }),
            sale: thing('label', 22, { pin: 'topLeft', shownIn: ['GoldenSale', 'DiceAndGoldenSale'] }),
          }).with(whole),
          name: label('Super Bonus', { size: [90, 18], fontSize: 13, pin: 'top', at: [0, -20], overlaps: true }),
          // It reaches over the name and the counter, which are pressed as well.
          wheelBtn: button().with({
            look: 'none',
            label: '',
            size: [90, 88],
            padding: 0,
            pin: 'center',
            at: [0, -5],
            overlaps: true,
          }),
        },
      },
    ).with(whole),
    tooltipStates: states(['Hide', 'Show', 'Cooldown', 'Counting', 'Ready'], {
      bubble: box(
        { look: 'field', size: bubbleSize, flow: 'stack' },
        {
          tooltipText: text('Bet {0}\nor more for\nthe Super\nBonus', { ...words, shownIn: ['Show'] }),
          cooldown: label('The next\nSuper Bonus\nis getting\nready', { ...words, shownIn: ['Cooldown'] }),
          countingText: text('{0} more spins\nanywhere to\nthe next\nSuper Bonus', { ...words, shownIn: ['Counting'] }),
          ready: label('The Super\nBonus waits\nin the lobby!', { ...words, shownIn: ['Ready'] }),
        },
      ),
    }).with({ size: bubbleSize, at: [-112, -10] }),
  },
});

export const wheelCounter = scene({
  path: 'SuperBonus/Indicator/counter.object',
  size: [32, 24],
  nodes: {
    counterStates: states(['Hide', 'Show'], {
      counterText: text('Ready', { look: 'pill', size: [68, 20], fontSize: 13, color: 'gold' }),
    }).with({ size: [68, 20], at: [-42, 8] }),
  },
});

const flyingIcon = (path: string) =>
  scene({ path, look: 'none', nodes: { wheel: sprite({ of: 'ferris wheel' }, { size: [110, 110], at: [0, 0] }) } });
export const lobbyFlyingIcon = flyingIcon('SuperBonus/Indicator/lobbyFlyingIcon.object');
export const slotFlyingIcon = flyingIcon('SuperBonus/Indicator/slotFlyingIcon.object');

import { tooltipBubble } from '#app/ui/tooltips/bubble.scene';
import { button, holder, scene, states, text } from '#engine/scene/contract';
import { bare, thing } from '#engine/scene/pieces';

export const tabButtonSize = [76, 76] as const;

/** A red bubble with a number. */
export const countBubble = () =>
  states(['Hide', 'Show'], { countText: text('1', { size: [28, 20], fontSize: 14 }) }).with({
    look: 'badge',
    tint: 'stop',
    size: [30, 22],
    pin: 'topRight',
    at: [2, 2],
  });

/** The scene of a button in the bottom panel, with the picture and the words of its feature. */
export const tabButtonScene = (path: string, of: string, words: string) =>
  scene({
    path,
    size: tabButtonSize,
    nodes: {
      tabBtn: button('Loading', 'Ready', 'Locked', 'Maintenance')
        .with({ look: 'none', size: tabButtonSize })
        .containing({
          // A feature may put a picture of its own in place of this one.
          imageHolder: holder(50, 50)
            .containing({ face: thing(of, 50) })
            .with({ look: 'none', pin: 'top', at: [0, 4], shownIn: ['Ready'] }),
          paleFace: thing(of, 50, {
            pin: 'top',
            at: [0, 4],
            opacity: 0.4,
            shownIn: ['Loading', 'Locked', 'Maintenance'],
          }),
          wait: thing('hourglass not done', 28, { pin: 'top', at: [0, 16], shownIn: ['Loading'] }),
          lock: thing('locked', 28, { pin: 'top', at: [0, 16], shownIn: ['Locked'] }),
          tools: thing('hammer and wrench', 28, { pin: 'top', at: [0, 16], shownIn: ['Maintenance'] }),
          caption: text(words, { size: [74, 18], fontSize: 14, pin: 'bottom', at: [0, 3] }),
        }),
      badgeHolder: bare(26, 26, { at: [0, 2] }),
      defaultBadge: states(['Hide', 'Show'], { star: thing('glowing star', 22) }).with({ size: [26, 26], at: [0, 2] }),
      tipBubble: countBubble(),
      timerStates: states(['Hide', 'Show'], {
        timerText: text('00h 00m', { look: 'pill', size: [68, 17], fontSize: 12, color: 'gold' }),
      }).with({ size: [68, 17], pin: 'top', at: [0, 38] }),
      tooltipHolder: holder(1, 1).with({ pin: 'top' }),
    },
  });

/** Tells above a locked button what opens it. */
export const lockTooltip = scene({
  path: 'UserCenterTabButtons/Default/lockTooltip.object',
  size: [1, 1],
  nodes: tooltipBubble([200, 56], [-40, -60], {
    sign: thing('locked', 30),
    lockText: text('Opens at level 10', { size: [146, 40], fontSize: 17, lines: 2 }),
  }),
});

export const plainTabButton = tabButtonScene('UserCenterTabButtons/Default/icon.object', 'star', 'Feature');

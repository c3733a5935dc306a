import { tooltipBubble } from '#app/ui/tooltips/bubble.scene';
import { scene, states, text } from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';
import { tabButtonScene } from '../bottomPanel/TabButton.scene';

/** A button of the bottom panel that shows whether the player has the pass of the quests. */
export const passTabButtonScene = (...looks: Parameters<typeof tabButtonScene>) => {
  const plain = tabButtonScene(...looks);
  return scene({
    ...plain,
    nodes: {
      ...plain.nodes,
      passStates: states(['Default', 'QuestPass'], { pass: thing('ticket', 26, { shownIn: ['QuestPass'] }) }).with({
        size: [26, 26],
        at: [0, 2],
      }),
    },
  });
};

export const resetTooltip = scene({
  path: 'DailyQuests/Tooltip/resetTooltip.object',
  size: [1, 1],
  nodes: tooltipBubble([230, 68], [-40, -72], {
    calendar: thing('spiral calendar', 40),
    resetTxt: text('New week! The quest bar starts anew.', { size: [166, 48], fontSize: 17, lines: 2 }),
  }),
});

import { box, holder, scrollBar, sprite, states, text } from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';

/**
 * Where a leaderboard shows, as a part of the scene that has it: the list, its scroll bar, and the player's own row for
 * as long as that is out of sight.
 */
export const leaderboardNodes = (width: number, height: number) =>
  box(
    { size: [width, height], overlaps: true },
    {
      listHolder: holder(width - 14, height).with({ look: 'none', at: [0, 0] }),
      stickStates: states(['Default', 'TopShow', 'BottomShow'], {
        stickyHolder: holder(width - 14, height).with({ look: 'none', at: [0, 0], shownIn: ['TopShow', 'BottomShow'] }),
      }).with({ size: [width - 14, height], at: [0, 0] }),
      scrollBarStates: states(['Init', 'ShowScrollBar'], {
        listScrollBar: scrollBar(8, height)
          .with({ at: [0, 0], shownIn: ['ShowScrollBar'] })
          .containing({ thumb: sprite('dot', { tint: 'accent', size: [8, 48], at: [0, 0] }) }),
      }).with({ size: [8, height], at: [width - 8, 0] }),
    },
  );

const medal = (place: string, state: string) => thing(`${place} place medal`, 46, { pin: 'center', shownIn: [state] });

/** The place in a row: a medal for the first three, a number for all others. `showPlace` sets it. */
export const placeNodes = box(
  { size: [50, 50] },
  {
    positionMachine: states(['UserPosition', 'GoldPosition', 'SilverPosition', 'BronzePosition'], {
      placeText: text('10', { size: [50, 34], fontSize: 24, pin: 'center', shownIn: ['UserPosition'] }),
      gold: medal('1st', 'GoldPosition'),
      silver: medal('2nd', 'SilverPosition'),
      bronze: medal('3rd', 'BronzePosition'),
    }).with({ size: [50, 50], pin: 'center' }),
  },
);

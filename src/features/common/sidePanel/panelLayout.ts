/** The size of a feature's panel. On a 4:3 screen it is shown at about 0.73 of that. */
export const gamePanelSize = [120, 260] as const;

/** The width of the frame around the reels, and the room that a machine leaves at each of its sides at least. */
const reelsFrameWidth = 776;
const leastRoom = 92;
const gap = 2;

/** Returns the panel's distance from the screen's edge and its scale, such that it leaves the reels free. */
export function fitSidePanel(screenWidth: number, cutOut: number) {
  const room = Math.max(leastRoom, (screenWidth - reelsFrameWidth) / 2) - 2 * gap;
  const spare = Math.max(0, room - gamePanelSize[0]);
  return { inset: gap + Math.min(spare, Math.max(6, cutOut)), scale: Math.min(1, room / gamePanelSize[0]) };
}

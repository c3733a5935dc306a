import { sidePanelGap, sidePanelWidth, sideRoomOn } from '#app/stages/slot/besideReels';

/** The size of a feature's panel. On a 4:3 screen it is shown at about 0.73 of that. */
export const gamePanelSize = [sidePanelWidth, 260] as const;

/** Returns the panel's distance from the screen's edge and its scale, such that it leaves the reels free. */
export function fitSidePanel(screenWidth: number, cutOut: number) {
  const { least, usual } = sidePanelGap;
  const room = sideRoomOn(screenWidth) - 2 * least;
  const spare = Math.max(0, room - sidePanelWidth);
  return { inset: least + Math.min(spare, Math.max(usual - least, cutOut)), scale: Math.min(1, room / sidePanelWidth) };
}

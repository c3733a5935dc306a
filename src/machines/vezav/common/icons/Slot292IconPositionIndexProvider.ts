import { service } from '#core/di/service';

export interface IIconPositionIndexProvider {
  getIconPositionIndex(reel: number, line: number, reelsCount: number): number;
}
export const IIconPositionIndexProvider = service<IIconPositionIndexProvider>('IIconPositionIndexProvider');

/** Counts the cells row by row, as the server does. */
export class Slot292IconPositionIndexProvider implements IIconPositionIndexProvider {
  getIconPositionIndex(reel: number, line: number, reelsCount: number) {
    return line * reelsCount + reel;
  }
}

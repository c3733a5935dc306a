import { service } from '#core/di/service';
import type { IconIndex } from '../../../framework/reels/data/cells';

/** Names the icons of the current answer that a machine animates. */
export interface IIconPositionsProvider {
  getIcons(): IconIndex[];
}
export const IIconPositionsProvider = service<IIconPositionsProvider>('IIconPositionsProvider');

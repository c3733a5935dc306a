import { expandingWildIcons } from '../common/ExpandingWild.scene';

export const slotLIcons = expandingWildIcons();

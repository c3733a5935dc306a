import { expandingWildIcons } from '../common/icons/ExpandingWild.scene';

export const slotLIcons = expandingWildIcons();

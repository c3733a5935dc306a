import { expandingWildIcons } from '../common/icons/ExpandingWild.scene';

export const slot135Icons = expandingWildIcons({ ids: [17, 19, 20, 21, 22, 23, 24, 25, 26, 27, 28] });

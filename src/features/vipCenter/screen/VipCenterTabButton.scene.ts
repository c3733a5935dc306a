import { tabButtonScene } from '../../common/bottomPanel/TabButton.scene';

export const vipCenterTabButton = tabButtonScene('UserCenterTabButtons/VipCenter/icon.object', 'crown', 'VIP');

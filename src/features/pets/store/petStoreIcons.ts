import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { petAccessoryBigIcon, petStoreIcon } from './PetStore.scene';

export class PetStoreIconUiControl extends ui(SceneUiControlBase, petStoreIcon) {}
export class PetAccessoryBigIconUiControl extends ui(SceneUiControlBase, petAccessoryBigIcon) {}

import { LayoutElementUiControl } from '#app/ui/controls/LayoutElementUiControl';
import { ui } from '#app/ui/controls/ui';
import { craftingFlyingItems } from './CraftingFlyingItems.scene';

export class CraftingFlyingItemsUiControl extends ui(LayoutElementUiControl, craftingFlyingItems) {}

import { EmptyCraftingPageController } from '../screen/EmptyCraftingPageController';

/** One truck: its dishes, what they need, and the button that cooks them. */
export class CraftingCraftPageController extends EmptyCraftingPageController {}

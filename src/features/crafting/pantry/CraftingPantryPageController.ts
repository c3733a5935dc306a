import { EmptyCraftingPageController } from '../screen/EmptyCraftingPageController';

/** The pantry, from which the player takes ingredients. It lies over the page that asked for it. */
export class CraftingPantryPageController extends EmptyCraftingPageController {
  /** Another page takes its place. */
  forceClose() {}
}

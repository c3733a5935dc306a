import { EmptyCraftingPageController } from '../screen/EmptyCraftingPageController';

/** Leads a new player through the first dish. */
export class CraftingWalkthroughPageController extends EmptyCraftingPageController {}

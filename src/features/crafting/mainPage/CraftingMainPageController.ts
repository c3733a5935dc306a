import { EmptyCraftingPageController } from '../screen/EmptyCraftingPageController';

/** The trucks with their dishes, the customers, the tip jar and the bar of points. */
export class CraftingMainPageController extends EmptyCraftingPageController {}

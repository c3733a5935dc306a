import { tabButtonFactory, UserCenterTabButtonType } from '../../common/bottomPanel/tabButtons';
import { CraftingFeatureChecker } from '../data/CraftingFeatureChecker';

export class CraftingTabButtonFactory extends tabButtonFactory(
  UserCenterTabButtonType.Crafting,
  CraftingFeatureChecker,
  async () => (await import('./CraftingTabButtonController')).CraftingTabButtonController,
) {}

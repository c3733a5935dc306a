import { sidePanelFactory } from '../../common/sidePanel/sidePanelFactory';
import { CraftingFeatureChecker } from '../data/CraftingFeatureChecker';

export class CraftingPanelFactory extends sidePanelFactory(
  CraftingFeatureChecker,
  async () => (await import('./CraftingSidePanelController')).CraftingSidePanelController,
) {}

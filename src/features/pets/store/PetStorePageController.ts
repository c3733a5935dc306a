import { UiController } from '#app/ui/controllers/UiController';
import type { PetAccessoryModel } from '../data/petModels';

/** The store with its dressing room. */
export class PetStorePageController extends UiController {
  constructor(protected readonly accessories: readonly PetAccessoryModel[]) {
    super();
  }
  protected override async onStartAsync() {}
}

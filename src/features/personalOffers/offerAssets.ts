import type { IPersonalOffersAssetsProvider } from '#app/topPanel/topPanelFeatures';
import { ILifetimeScope } from '#core/di/ILifetimeScope';
import { inject } from '#core/di/inject';
import { type EnumTools, enumTools } from '#core/records/enumTools';
import { Handle } from '#core/tasks/Handle';
import type { PersonalOfferModel } from '#framework/api/offers/PersonalOfferModel';
import { DynamicAssetsHolder } from '#framework/assets/dynamic/DynamicAssetsHolder';

export enum PersonalOfferDealAssetsAssetName {
  DealButton,
}
export const PersonalOfferDealAssetsAssetNameTools = enumTools(
  'PersonalOfferDealAssetsAssetName',
  PersonalOfferDealAssetsAssetName,
  { DealButton: 'dealButtonURL' },
);

/** An offer's pictures and texts, named by the members of an enumeration. */
export abstract class OfferAssets<Name extends number> extends DynamicAssetsHolder {
  protected abstract readonly names: EnumTools<Name>;

  getAllAssetNames() {
    return this.names.members.map((name) => this.names.toText(name));
  }

  getAsset(name: Name) {
    return this.getAssetV3(this.names.toText(name));
  }
}

export class PersonalOfferDealAssets extends OfferAssets<PersonalOfferDealAssetsAssetName> {
  protected readonly names = PersonalOfferDealAssetsAssetNameTools;

  get dealButton() {
    return this.getAsset(PersonalOfferDealAssetsAssetName.DealButton);
  }
}

export class DealButtonProvider implements IPersonalOffersAssetsProvider {
  private readonly scope = inject(ILifetimeScope);

  async getDealButtonAsync({ assetKey = '' }: PersonalOfferModel) {
    const assets = this.scope.create(PersonalOfferDealAssets);
    using _ = new Handle(() => assets.dispose());
    await assets.preloadAsync(assetKey);
    return assets.dealButton;
  }
}

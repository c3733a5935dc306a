import { enumOf, int, json, list, nullable, string } from '#core/records/fields';
import { ServerType } from '../../enums/ServerType';
import { SkuId, SkuIdTools } from '../../enums/SkuId';
import { get, restApi } from '../pipeline/restApi';

export class BundlesRequest {
  constructor(readonly bundleIds: string) {}
}

export class BundleSkuUnit {
  skuId = enumOf(SkuIdTools, SkuId.Coins);
  data = json();
  multiplier = 0;
}

export class BundleDto {
  id = int();
  name = string();
  /** A list of `BundleSkuUnit`, not read yet. */
  skuUnits = json();
}

export class BundlesApi extends restApi(
  ServerType.Bundle,
  {
    getBundlesAsync: get(
      '',
      list.of(nullable.of(BundleDto)),
      (ids: readonly number[]) => new BundlesRequest(ids.join(',')),
    ),
  },
  { wrapped: true },
) {}
export { BundlesApi as IBundlesApi };

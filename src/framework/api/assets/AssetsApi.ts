import { inject } from '#core/di/inject';
import type { PlatformType } from '#core/host/PlatformType';
import { list, type RecordClass } from '#core/records/fields';
import { HttpRequest } from '#net/http/HttpRequest';
import { IHttpService } from '#net/http/IHttpService';
import { readJson } from '#net/http/readJson';
import { IUriResolver } from '../pipeline/IUriResolver';
import { DynamicAssetMetaDto, RawDynamicAssetPack } from './DynamicAssetPackDto';

/** The asset server. It is asked without a session, at the address that the configuration gives. */
export class AssetsApi {
  private readonly http = inject(IHttpService);
  private readonly uriResolver = inject(IUriResolver);

  /** Takes at most 100 keys. */
  getAssets(keys: readonly string[], height: number, ratio: string, type: number, version: string) {
    return this.getListAsync(RawDynamicAssetPack, [keys.join(','), height, ratio, type, version]);
  }

  getAssetsMeta(keys: readonly string[], height: number, ratio: string, platform: PlatformType, version: string) {
    return this.getListAsync(DynamicAssetMetaDto, [keys.join(','), height, ratio, platform, version]);
  }

  private async getListAsync<T extends object>(
    type: RecordClass<T>,
    values: Parameters<IUriResolver['getAssetsBatchUri']>,
  ) {
    const response = await this.http.getStringResponse(HttpRequest.get(this.uriResolver.getAssetsBatchUri(...values)));
    response.ensureSuccess();
    return (readJson(list.of(type), response.content) ?? []) as T[];
  }
}
export { AssetsApi as IAssetsApi };

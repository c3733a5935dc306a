import { IDynamicConfig } from '#core/config/IDynamicConfig';
import { inject } from '#core/di/inject';
import { ArgumentException } from '#core/errors';
import type { RpcAddress } from '#net/http/rpc/RpcAddress';
import { isWebAddress, withSlash } from '#net/http/urls';
import type { IUriResolver } from './IUriResolver';

export class ApiSettings {
  constructor(readonly baseUrl: string) {}
}

/** Below the API path, a server's folder is its name in kebab case. */
export const folderOfServer = (serverType: string) => serverType.replace(/(?<=[a-z\d])(?=[A-Z])/g, '-').toLowerCase();

/** All addresses come from the section "servers" of the dynamic configuration. */
export class UriResolver implements IUriResolver {
  private readonly dynamicConfig = inject(IDynamicConfig);
  readonly basePhpPath = inject(ApiSettings).baseUrl;

  resolve({ communicator, rpcMethod }: RpcAddress) {
    if (!communicator) throw new ArgumentException(`${rpcMethod} is the address of no server`);
    return this.getBaseAddress(communicator.serverType) + rpcMethod;
  }

  getBaseAddress(serverType: string) {
    return baseAddressOf(this.dynamicConfig, this.basePhpPath, serverType);
  }

  getRemoteAssetsBaseAddress() {
    return withSlash(this.configured('remote_assets_url') ?? `${withSlash(this.basePhpPath)}remote-assets`);
  }

  getAssetsBatchUri(...values: (string | number)[]) {
    const pattern = under(this.basePhpPath, this.dynamicConfig.getValue(String, 'servers:assets_url'));
    // The first value is a list, whose commas the server looks for.
    const escape = (value: string | number) => encodeURIComponent(value).replaceAll('%2C', ',');
    return pattern.replace(/\{([0-4])\}/g, (_braces, place: string) => escape(values[Number(place)]!));
  }

  getBingoBoardVideoUrl() {
    return this.videoUrl('bingo_board');
  }

  getDepositBoxFinishCollectUrl() {
    return this.videoUrl('deposit_box_finish_collect');
  }

  getDragonRunTutorialVideoUrl() {
    return this.videoUrl('dragon_run_tutorial');
  }

  getInboxVideoTutorialUrl() {
    return this.videoUrl('inbox_tutorial');
  }

  getInfinityChallengeVideoTutorialUrl() {
    return this.videoUrl('infinity_challenge_tutorial');
  }

  private videoUrl(name: string) {
    return this.configured(`${name}_video_url`) ?? `${this.getRemoteAssetsBaseAddress()}videos/${name}.mp4`;
  }

  private configured(key: string) {
    return configuredAddress(this.dynamicConfig, this.basePhpPath, key);
  }
}

/** Returns a server's address. Modules use it too, since they need addresses before the container is built. */
export const baseAddressOf = (config: IDynamicConfig, apiPath: string, serverType: string) =>
  withSlash(configuredAddress(config, apiPath, serverType) ?? withSlash(apiPath) + folderOfServer(serverType));

function configuredAddress(config: IDynamicConfig, apiPath: string, key: string): string | undefined {
  const value = config.tryGetString(`servers:${key}`);
  return value ? under(apiPath, value) : undefined;
}
const under = (apiPath: string, address: string) => (isWebAddress(address) ? address : apiPath + address);

import { service } from '#core/di/service';
import type { RpcAddress } from '#net/http/rpc/RpcAddress';

type Value = string | number;

/** Turns the client's names for servers and resources into addresses. */
export interface IUriResolver {
  /** The base address of the game's web services. */
  readonly basePhpPath: string;
  resolve(address: RpcAddress): string;
  /** Returns the address of a `ServerType`, or of another server by its name. It ends with a slash. */
  getBaseAddress(serverType: string): string;
  /** Returns the address of the remote assets. It ends with a slash. */
  getRemoteAssetsBaseAddress(): string;
  getAssetsBatchUri(keys: Value, height: Value, ratio: Value, type: Value, version: Value): string;
  getBingoBoardVideoUrl(): string;
  getDepositBoxFinishCollectUrl(): string;
  getDragonRunTutorialVideoUrl(): string;
  getInboxVideoTutorialUrl(): string;
  getInfinityChallengeVideoTutorialUrl(): string;
}
export const IUriResolver = service<IUriResolver>('IUriResolver');

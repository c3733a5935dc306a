import { enumTools } from '../records/enumTools';

/** Where the configuration came from. */
export enum DynamicConfigSource {
  None,
  Server,
  Cache,
  IncludedInBuild,
  IncludedInBuildAsUserChoice,
}
export const DynamicConfigSourceTools = enumTools('DynamicConfigSource', DynamicConfigSource);

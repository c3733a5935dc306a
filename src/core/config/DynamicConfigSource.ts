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

/** The storage key of a developer's choice, which is plain text: the name of a source or the address of a stage. */
export const DYN_CONFIG_SOURCE_KEY = 'DynamicConfigSource';

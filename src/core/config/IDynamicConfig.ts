import { service } from '../di/service';
import type { DynamicConfig } from './DynamicConfig';

/** The server-side configuration, read by paths such as "servers:api_path". */
export interface IDynamicConfig extends Pick<DynamicConfig, keyof DynamicConfig> {}
export const IDynamicConfig = service<IDynamicConfig>('IDynamicConfig');

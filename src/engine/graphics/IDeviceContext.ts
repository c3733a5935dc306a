export type { GlDeviceContext as IDeviceContext } from './webgl/GlDeviceContext';

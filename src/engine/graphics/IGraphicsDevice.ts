export type { GlGraphicsDevice as IGraphicsDevice } from './webgl/GlGraphicsDevice';

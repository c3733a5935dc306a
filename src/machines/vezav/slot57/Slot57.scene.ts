import { scene } from '#engine/scene/contract';
import { freeFallIcons, freeFallNodes } from '../common/freeFall/FreeFall.scene';

export const slot57Icons = freeFallIcons();
export const slot57Scene = scene({ path: 'slot/scene.object', nodes: freeFallNodes });

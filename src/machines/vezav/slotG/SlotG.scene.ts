import { scene } from '#engine/scene/contract';
import { freeFallIcons, freeFallNodes } from '../common/freeFall/FreeFall.scene';

export const slotGIcons = freeFallIcons();
export const slotGScene = scene({ path: 'slot/scene.object', nodes: freeFallNodes });

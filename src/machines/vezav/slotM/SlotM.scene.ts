import { scene } from '#engine/scene/contract';
import { freeFallIcons, freeFallNodes } from '../common/freeFall/FreeFall.scene';

export const slotMIcons = freeFallIcons({ ids: [23, 24, 25, 26] });
export const slotMScene = scene({ path: 'slot/scene.object', nodes: freeFallNodes });

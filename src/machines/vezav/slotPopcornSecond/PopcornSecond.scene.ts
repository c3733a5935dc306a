import { scene } from '#engine/scene/contract';
import { goodFortune } from '../../framework/components/goodFortune/GoodFortune.scene';

export const popcornSecondScene = scene({ path: 'slot/scene.object', nodes: goodFortune() });

import { scene } from '#engine/scene/contract';
import { socialJackpotNodes } from '../../framework/components/socialJackpot/SocialJackpot.scene';

export const s = scene({ path: 'slot/scene.object', nodes: { ...socialJackpotNodes } });

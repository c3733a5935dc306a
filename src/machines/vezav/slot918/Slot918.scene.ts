import { scene } from '#engine/scene/contract';
import { featureBetJackpots } from '../../framework/components/jackpots/Jackpots.scene';
import { chipsPanel } from '../../framework/components/randomFeatures/RandomFeatures.scene';

export const slot918Scene = scene({ path: 'slot/scene.object', nodes: { ...chipsPanel(), ...featureBetJackpots() } });

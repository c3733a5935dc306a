import { SurfaceFormat } from '#engine/graphics/enums';
import { Texture2D } from '#engine/graphics/textures/Texture2D';
import { ParticleRendererNode } from '#engine/nodes/effects/particles/ParticleRendererNode';
import { Game } from '#engine/scene/Game';
import { fountain } from '#test/effects/fountain';
import { type Benchmark, bytesPerCall, timeInTurns } from './benchmark';

const benchmark: Benchmark = async () => {
  const game = new Game();
  const texture = game.graphicsDevice.createTexture(Texture2D, SurfaceFormat.Rgba8888, 8, 8);
  for (let effect = 0; effect < 5; effect++) {
    game.root.addChild(Object.assign(new ParticleRendererNode(game), { effect: fountain(texture, 1000) }));
  }
  const frame = () => game.step(16);
  for (let warmUp = 0; warmUp < 3000; warmUp++) frame();
  const [milliseconds] = timeInTurns([frame], 101);
  const bytes = bytesPerCall(frame, 100);
  game.dispose();
  return [
    { what: '5,000 particles stepped and batched', ours: milliseconds, unit: 'ms' },
    { what: 'heap growth in such a frame', ours: bytes, unit: 'bytes', goal: 1024 },
  ];
};
export default benchmark;

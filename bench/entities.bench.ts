import { AbstractSystem } from '#engine/scene/entities/AbstractSystem';
import { EntitiesEngine } from '#engine/scene/entities/EntitiesEngine';
import { Entity } from '#engine/scene/entities/Entity';
import { type Benchmark, bytesPerCall, timeInTurns } from './benchmark';

class FallSystem extends AbstractSystem {
  readonly place = this.engine.getComponentIndex('place');
  readonly speed = this.engine.getComponentIndex('speed');
  private readonly falling = this.engine.getEntities(this.engine.getFilterByIndex([this.place, this.speed]));

  update(milliseconds: number) {
    const { array } = this.falling;
    for (let index = 0; index < array.length; index++) {
      const entity = array[index]!;
      entity.setFloat(this.place, entity.getFloat(this.place) + entity.getFloat(this.speed) * milliseconds);
    }
  }
}

const benchmark: Benchmark = async () => {
  const engine = new EntitiesEngine();
  const system = new FallSystem(engine);
  system.register();
  for (let count = 0; count < 10_000; count++) {
    const entity = new Entity(engine);
    entity.addComponentFloat(system.place);
    entity.addComponentFloat(system.speed, 0.37);
    entity.register();
  }
  const update = () => engine.update(16);
  const [milliseconds] = timeInTurns([update], 201);
  return [
    { what: 'update of 10,000 moving entities', ours: milliseconds, unit: 'ms', goal: 0.5 },
    { what: 'allocated by it', ours: bytesPerCall(update, 100), unit: 'bytes', goal: 64 },
  ];
};
export default benchmark;

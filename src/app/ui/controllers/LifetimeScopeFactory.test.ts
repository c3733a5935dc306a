import { expect, test } from 'vitest';
import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { LifetimeScope } from '#core/di/LifetimeScope';
import { LifetimeScopeFactory } from './LifetimeScopeFactory';

class Pet {
  isDisposed = false;

  dispose() {
    this.isDisposed = true;
  }
}
class PetModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(Pet).instancePerLifetimeScope();
  }
}

test('each scope of a feature has a tag and services of its own, and ends alone', () => {
  using root = new LifetimeScope('root');
  const factory = new LifetimeScopeFactory();
  expect(() => factory.getCustomLifeTimeScope(PetModule)).toThrow('not initialized');
  factory.initialize(root);
  const scopes = [
    factory.getCustomLifeTimeScope(PetModule),
    factory.getCustomLifeTimeScope(PetModule, ''),
    factory.getCustomLifeTimeScope(PetModule, root, 'Pets'),
  ];
  expect(scopes.map(({ tag }) => tag.split('_')[0])).toEqual(['PetModule', 'PetModule', 'Pets']);
  expect(new Set(scopes.map(({ tag }) => tag)).size).toBe(3);
  const pets = scopes.map((scope) => scope.resolve(Pet));
  scopes[0]!.dispose();
  expect(pets.map(({ isDisposed }) => isDisposed)).toEqual([true, false, false]);
});

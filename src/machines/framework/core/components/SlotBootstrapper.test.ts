import { expect, test } from 'vitest';
import { SlotBootstrapper } from './SlotBootstrapper';

class A {}
class B {}
class C {}
class X {}
class Y {}

test.each<[edit: string, (list: SlotBootstrapper) => unknown, order: string]>([
  ['adding what is there', (list) => list.addComponent(A), 'ABC'],
  ['removing or moving what is not there', (list) => list.removeComponent(X).moveAfter(X, A).moveBefore(X, A), 'ABC'],
  ['removing and adding', (list) => list.removeComponent(A).addComponent(X), 'BCX'],
  ['replacing', (list) => list.replaceComponent(B, X), 'AXC'],
  ['inserting what is there', (list) => list.insertAfter(A, B), 'BAC'],
  ['inserting after what was inserted', (list) => list.insertAfter(X, A).insertAfter(Y, X), 'AXYBC'],
  ['inserting a chain', (list) => list.insertChain(A, X, C, Y), 'AXCYB'],
  ['moving', (list) => list.moveBefore(C, A).moveAfter(A, B), 'CBA'],
])('%s', (_edit, edit, order) => {
  const list = new SlotBootstrapper().addComponents(A, B, C);
  edit(list);
  expect([...list].map(({ name }) => name).join('')).toBe(order);
});

test('a missing anchor is named', () => {
  expect(() => new SlotBootstrapper().insertAfter(A, X)).toThrow('the list has no X');
});

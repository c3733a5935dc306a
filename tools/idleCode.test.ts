import { expect, test } from 'vitest';
import { findIdle } from './idleCode';

const idleIn = (files: Record<string, string>) =>
  findIdle(new Map(Object.entries(files)), (path) => (path === 'src/main.ts' ? /./ : undefined)).map(
    ({ name }) => name,
  );
/** The names that are idle when `main` runs beside one other file. */
const idleBeside = (main: string, other: string) =>
  idleIn({
    'src/main.ts': `import { ContainerBuilder } from './builder'; import * as kit from './kit'; ${main}`,
    'src/kit.ts': `export * from './one';`,
    'src/one.ts': other,
  });

test.each<[what: string, main: string, other: string, idle: string[]]>([
  ['a piece of the kit', 'new kit.Used();', 'export class Used {} export class Idle {}', ['Idle']],
  ['what only another idle class needs', '', 'export class A { b = new B(); } export class B {}', ['A', 'B']],
  ['a class that names itself', '', 'export class A { static all = [new A()]; }', ['A']],
  ['a method', 'new kit.A().run();', 'export class A { run() { this.step(); } step() {} idle() {} }', ['A.idle']],
  [
    'a static method that shares its name',
    'class Child extends kit.A {} Child.read(); new kit.B(); export { Child };',
    'export class A { static read() {} } export class B { static read() {} read() {} }',
    ['B.read', 'B.read'],
  ],
  [
    'what an idle method calls',
    'new kit.A();',
    'export class A { idle() { new B(); } } export class B {}',
    ['A.idle', 'B'],
  ],
  ['a second name', 'new kit.IA();', 'class A {} export { A as IA }; class B {} export { B as IB };', ['B']],
  [
    'a class that lends only its type',
    'export let a: kit.IA;',
    'class A { b!: B; } export { A as IA }; export interface B {}',
    ['A'],
  ],
  ['a registration', 'builder.registerType(kit.A).singleInstance();', 'export class A {}', ['A']],
  [
    'a list of them',
    'for (const one of [kit.A, kit.B]) builder.registerType(one); inject(kit.B);',
    'export class A {} export class B {}',
    ['A'],
  ],
  [
    'a service that is asked for',
    'builder.registerType(kit.A).as(kit.IA); inject(kit.IA);',
    'export const IA = service(); export class A {}',
    [],
  ],
  ['one that starts by itself', 'builder.registerType(kit.A).autoActivate();', 'export class A {}', []],
  [
    'one that is imported later',
    "export const { A } = await import('./one');",
    'export class A {} export class B {}',
    ['B'],
  ],
])('%s', (_what, main, other, idle) => expect(idleBeside(main, other)).toEqual(idle));

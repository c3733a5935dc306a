import { ContentException } from '../content/ContentException';
import type { IContentManager } from '../content/IContentManager';
import type { AbstractNode } from '../nodes/AbstractNode';
import type { Game } from '../scene/Game';
import type { ResourceClass } from './PackageParser';
import type { SceneRecords, SceneV3Resource } from './sceneResources';

/** Nodes, states and actions are walked by recursion, so a damaged file must not nest them without end. */
const deepestNesting = 200;

/** One scene while it is built: what the steps share, and the checks that make a damaged scene a clear error. */
export class SceneBuild {
  readonly lists: SceneV3Resource['lists'];
  readonly records: SceneRecords;
  /** In the order of the scene, by which all bindings name them. */
  readonly nodes: AbstractNode[] = [];
  /** Records can be used many times over, so a small file could ask for a scene without end. */
  private stepsLeft = 50_000;

  constructor(
    readonly game: Game,
    readonly contentManager: IContentManager | undefined,
    { lists, records }: SceneV3Resource,
  ) {
    this.lists = lists;
    this.records = records;
    const { nodes, actions, actionBindings, states, transitions } = records;
    for (const { length } of [nodes, actions, actionBindings, states, transitions]) this.stepsLeft += 16 * length;
  }

  /** The node at a position, which must be of the class where one is given. */
  node<T extends AbstractNode = AbstractNode>(index: number | undefined, type?: ResourceClass<T>): T {
    const node = this.at(this.nodes, index, 'node');
    return !type || node instanceof type ? (node as T) : this.fail(`node ${index} is no ${type.name}`);
  }

  /** The records of the package that are this scene's. */
  pick<T>(records: readonly T[], indices: readonly number[]): T[] {
    return indices.map((index) => this.at(records, index, 'record'));
  }

  at<T>(list: readonly T[], index: number | undefined, what: string): T {
    this.step();
    return list[index!] ?? this.fail(`there is no ${what} ${index}`);
  }

  step(count = 1) {
    this.stepsLeft -= count;
    if (this.stepsLeft < 0) this.fail('it is too large to be built');
  }

  checkDepth(depth: number, what: string, index: number) {
    if (depth > deepestNesting) this.fail(`${what} ${index} holds itself, or is nested too deeply`);
  }

  fail(what: string, cause?: unknown): never {
    throw new ContentException(`${this.records.fileName}, scene "${this.lists.name}": ${what}`, { cause });
  }
}

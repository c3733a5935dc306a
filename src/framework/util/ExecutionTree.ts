import { ArgumentOutOfRangeException, KeyNotFoundException } from '#core/errors';

/** A value with its place in a tree, one index for each level. */
export class LevelIndexedItem<T> {
  constructor(
    readonly levelIndexes: readonly number[],
    readonly itemValue: T,
  ) {}

  toString(): string {
    return `[${this.levelIndexes.join(',')}] - ${String(this.itemValue)}`;
  }
}

export class LevelIndexesAttribute {
  constructor(readonly levelIndexes: readonly number[] = []) {
    if (!levelIndexes.length) throw new ArgumentOutOfRangeException('levelIndexes: Should be more than zero');
  }
}

export class ExecutionTreeNode<T> {
  constructor(
    readonly itemValue: T,
    readonly subItems: readonly ExecutionTreeNode<T>[] = [],
  ) {}

  toString(): string {
    return `[${this.subItems.length}] ${String(this.itemValue)}`;
  }
}

/** The conditions and the action of one value. A condition that is missing does not hold. */
export class ExecutableItem<T> {
  constructor(
    private readonly sourceCondition?: (node: ExecutionTreeNode<T>) => boolean,
    private readonly filteredCondition?: (passedChildren: readonly ExecutionTreeNode<T>[]) => boolean,
    private readonly action?: (node: ExecutionTreeNode<T>) => void,
  ) {}

  verifySource(node: ExecutionTreeNode<T>): boolean {
    return this.sourceCondition?.(node) ?? false;
  }

  verifyFiltered(passedChildren: readonly ExecutionTreeNode<T>[]): boolean {
    return this.filteredCondition?.(passedChildren) ?? false;
  }

  execute(node: ExecutionTreeNode<T>, passedChildren: readonly ExecutionTreeNode<T>[]) {
    if (this.verifySource(node) && this.verifyFiltered(passedChildren)) this.action?.(node);
  }

  toString(): string {
    const mark = (part: unknown) => (part ? '+' : '-');
    return `Source${mark(this.sourceCondition)} Filtered${mark(this.filteredCondition)} Action${mark(this.action)}`;
  }
}

/** Runs from the leaves up: children act before their parent, which sees only those that passed. */
export class ExecutionTree<T> {
  private readonly executableItems = new Map<T, ExecutableItem<T>>();

  constructor(private readonly sortedNodes: readonly ExecutionTreeNode<T>[]) {
    for (const { itemValue } of sortedNodes) this.addExecutableItem(itemValue, new ExecutableItem());
  }

  /** Every value below the top level needs one. */
  addExecutableItem(itemValue: T, item: ExecutableItem<T>) {
    this.executableItems.set(itemValue, item);
  }

  executeActions() {
    this.processSubItems(this.sortedNodes, true);
  }

  /** The nodes that passed, as new nodes with the children that passed. */
  processSubItems(nodes: readonly ExecutionTreeNode<T>[], execute: boolean): ExecutionTreeNode<T>[] {
    return nodes.flatMap((node) => {
      const item = this.executableItems.get(node.itemValue);
      if (!item) throw new KeyNotFoundException(`No executable item for ${String(node.itemValue)}`);
      if (!item.verifySource(node)) return [];
      const passedChildren = this.processSubItems(node.subItems, execute);
      if (!item.verifyFiltered(passedChildren)) return [];
      if (execute) item.execute(node, passedChildren);
      return [new ExecutionTreeNode(node.itemValue, passedChildren)];
    });
  }
}

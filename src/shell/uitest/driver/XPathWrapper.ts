import { ArgumentException } from '#core/errors';
import type { AbstractNode } from '#engine/nodes/AbstractNode';
import { Game } from '#engine/scene/Game';
import { GameApi } from '../GameApi';

export enum XPathWrapperType {
  Game,
  Node,
  Property,
}

/** What a path selects: the game, a node, or a property of a node. */
export class XPathWrapper {
  private static readonly reflection = new GameApi();
  private static readonly propertiesOfClass = new Map<string, readonly string[]>();

  readonly isXPathWrapper = true;

  private constructor(
    readonly type: XPathWrapperType,
    /** For a property, its node. */
    readonly value: Game | AbstractNode,
    readonly name: string,
  ) {}

  /** What is wrapped already stays as it is. */
  static wrapItem(item: XPathWrapper | Game | AbstractNode | undefined): XPathWrapper {
    if (!item) throw new ArgumentException("Can't wrap null for XPath");
    if (item instanceof XPathWrapper) return item;
    const type = item instanceof Game ? XPathWrapperType.Game : XPathWrapperType.Node;
    return new XPathWrapper(type, item, this.classNameOf(item));
  }

  static wrapProperty(node: AbstractNode | undefined, name: string): XPathWrapper {
    if (!node) throw new ArgumentException("Can't wrap attribute of null node");
    return new XPathWrapper(XPathWrapperType.Property, node, name);
  }

  static getNodeProperties(node: AbstractNode): readonly string[] {
    const { reflection, propertiesOfClass } = this;
    const className = this.classNameOf(node);
    if (!propertiesOfClass.has(className)) {
      propertiesOfClass.set(className, reflection.getClassFields(node, reflection.getClass(node)));
    }
    return propertiesOfClass.get(className)!;
  }

  private static classNameOf(object: object): string {
    return this.reflection.getClassName(this.reflection.getClass(object));
  }
}

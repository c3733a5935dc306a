import { ArgumentOutOfRangeException, FormatException } from '#core/errors';
import type { XmlElement } from '#core/xml/XmlElement';
import { type BaseExecuteContainer, ExecuteContainerType as Type } from './containerBases';
import {
  AddComponentContainer,
  ComponentActionContainer,
  ComponentTransitionContainer,
  CounterContainer,
  DynamicActionContainer,
  EmptyExecuteContainer,
  MoveElementContainer,
  RemoveComponentContainer,
  RotateElementContainer,
  StateExecuteContainer,
} from './containers';
import { AttributeHelper } from './valueTools';

/** The groups run one after the other, after those of the template. The containers of a group run side by side. */
export interface LinkedState {
  readonly template: string | undefined;
  readonly groups: readonly (readonly BaseExecuteContainer[])[];
}

const containers: Record<Type, new (type: Type) => BaseExecuteContainer> = {
  [Type.STATE]: StateExecuteContainer,
  [Type.DYNAMIC_ACTION]: DynamicActionContainer,
  [Type.EMPTY_ACTION]: EmptyExecuteContainer,
  [Type.SOUND]: EmptyExecuteContainer,
  [Type.COMPONENT_ACTION]: ComponentActionContainer,
  [Type.ADD_COMPONENT_ACTION]: AddComponentContainer,
  [Type.REMOVE_COMPONENT_ACTION]: RemoveComponentContainer,
  [Type.INCREMENT_ACTION]: CounterContainer,
  [Type.COUNTER_ACTION]: CounterContainer,
  [Type.MOVE_ELEMENT_ACTION]: MoveElementContainer,
  [Type.ROTATE_ELEMENT_ACTION]: RotateElementContainer,
  [Type.COMPONENT_TRANSITION]: ComponentTransitionContainer,
};

export class ExecuteContainerFactory {
  static create(type: Type): BaseExecuteContainer {
    if (!(type in containers)) throw new ArgumentOutOfRangeException('type');
    return new containers[type](type);
  }
}

export class LinkedStateReader {
  /** Returns the states of an execute section by their converted names. */
  static read(section: XmlElement | undefined): Map<string, LinkedState> {
    const states = new Map<string, LinkedState>();
    for (const { attributes, children } of section?.getElementsByName('linkedState') ?? []) {
      const key = AttributeHelper.formatingValue(attributes.get('Name'));
      if (!key) throw new FormatException('a linked state has no name');
      if (states.has(key)) throw new FormatException(`there are two linked states ${key}`);
      const groups = children.map((group) => group.children.map(readContainer)).filter(({ length }) => length);
      states.set(key, { template: AttributeHelper.formatingValue(attributes.get('Template')), groups });
    }
    return states;
  }
}

/** Returns the member that an attribute names in camel case. One that is absent or empty gives the first member. */
export function readEnum<Enum extends object>(
  members: Enum,
  { attributes }: XmlElement,
  key: string,
): Enum[keyof Enum] {
  const text = attributes.get(key);
  const member: unknown = text ? Reflect.get(members, AttributeHelper.formatingValue(text)) : 0;
  if (typeof member !== 'number') throw new FormatException(`"${text}" is no known ${key}`);
  return member as Enum[keyof Enum];
}

function readContainer(element: XmlElement, index: number) {
  const container = ExecuteContainerFactory.create(readEnum(Type, element, 'type'));
  container.load(element.attributes);
  container.isInitial = index === 0;
  return container;
}

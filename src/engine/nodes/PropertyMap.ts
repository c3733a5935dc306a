/** What is known of a property without an instance. */
export interface PropertyType {
  readonly name: string;
}

/** One property of a class, as scene packages and their actions reach it. */
export class PropertyHolder<Instance = any, Value = any> {
  readonly propertyType: PropertyType;

  constructor(
    name: string,
    /** Copies vectors and rectangles: actions hand over the same object in every frame. */
    readonly set: (instance: Instance, value: Value) => void,
    readonly get: (instance: Instance) => Value,
    readonly defaultValue?: Value,
  ) {
    this.propertyType = { name };
  }

  get defaultObject(): unknown {
    return this.defaultValue;
  }

  setObject(instance: object, value: unknown) {
    this.set(instance as Instance, value as Value);
  }

  getObject(instance: object): unknown {
    return this.get(instance as Instance);
  }
}

/** The properties of a node class by name. Of two with one name the later holds, which is that of the base class. */
export class PropertyMap {
  private readonly holders = new Map<string, PropertyHolder>();

  register<Instance, Value>(
    name: string,
    set: (instance: Instance, value: Value) => void,
    get: (instance: Instance) => NoInfer<Value>,
    defaultValue?: NoInfer<Value>,
  ): this {
    this.holders.set(name, new PropertyHolder(name, set, get, defaultValue));
    return this;
  }

  /** A property that is a plain member of the instance, or of one of its parts. */
  registerMember<Instance, Part, Key extends keyof Part>(
    name: string,
    partOf: (instance: Instance) => Part,
    key: Key,
    defaultValue?: NoInfer<Part[Key]>,
  ): this {
    const set = (instance: Instance, value: Part[Key]) => (partOf(instance)[key] = value);
    return this.register(name, set, (instance) => partOf(instance)[key], defaultValue);
  }

  /** A property that is a vector, size or colour of the instance, which keeps its own object. */
  registerValue<Instance, Value extends { copyFrom(other: Value): unknown; clone(): Value }>(
    name: string,
    valueOf: (instance: Instance) => Value,
  ): this {
    const set = (instance: Instance, value: Value) => void valueOf(instance).copyFrom(value);
    return this.register(name, set, (instance) => valueOf(instance).clone());
  }

  getPropertyHolder(name: string): PropertyHolder | undefined {
    return this.holders.get(name);
  }
}

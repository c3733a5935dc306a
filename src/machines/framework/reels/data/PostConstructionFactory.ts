interface IPostConstructed<A extends unknown[]> {
  postConstruction(...values: A): void;
}

/** Creates objects that finish their set-up in `postConstruction`, when the fields of their subclasses are there. */
export class PostConstructionFactory {
  static create<A extends unknown[], T extends IPostConstructed<A>>(
    type: new () => T & IPostConstructed<A>,
    ...values: A
  ): T {
    return PostConstructionFactory.createWith<A, T>(() => new type(), ...values);
  }

  static createWith<A extends unknown[], T extends IPostConstructed<A>>(factory: () => T, ...values: A): T {
    const created = factory();
    created.postConstruction(...values);
    return created;
  }
}

/** Gives each category of log lines a bit; the mask says which are written. */
export class LogCategoryRegistrar {
  mask = 0x7fffffff;
  private readonly ids = new Map<string, number>();
  private readonly names = new Map<number, string>();

  register(name: string): number {
    const id = this.ids.get(name) ?? 1 << this.ids.size;
    this.ids.set(name, id);
    this.names.set(id, name);
    return id;
  }

  isEnabled(category: number): boolean {
    return (this.mask & category) === category;
  }

  get(id: number): string | undefined {
    return this.names.get(id);
  }

  getAll(): number[] {
    return [...this.names.keys()];
  }
}

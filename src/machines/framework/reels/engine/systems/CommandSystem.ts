import { AbstractSystem } from '#engine/scene/entities/AbstractSystem';

/** Runs queued functions at the end of an update, when all cells are in place and listeners may change them. */
export class CommandSystem extends AbstractSystem {
  private readonly commands: (() => void)[] = [];

  execute(command: () => void) {
    this.commands.push(command);
  }

  update() {
    while (this.commands.length) this.commands.shift()!();
  }
}

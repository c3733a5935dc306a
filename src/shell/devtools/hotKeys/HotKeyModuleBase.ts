import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { KeyModifier } from '#engine/input/KeyEvent';
import { HotKeyHandler } from './HotKeyHandler';

export abstract class HotKeyModuleBase extends Module {
  constructor(protected readonly baseKeyModifier = KeyModifier.None) {
    super();
  }

  load(builder: ContainerBuilder) {
    this.registerHotKeys(builder);
    this.registerController(builder);
  }

  protected registerHotKeys(_builder: ContainerBuilder) {}
  protected registerController(_builder: ContainerBuilder) {}

  /** `key` is a capital letter or a digit. `setUp` gives the handler its parameters. */
  protected registerHotKey<H extends HotKeyHandler>(
    builder: ContainerBuilder,
    type: new () => H,
    key: string,
    modifier: KeyModifier,
    setUp?: (handler: H) => unknown,
  ) {
    const create = () => {
      const handler = new type();
      handler.setCombination(key.charCodeAt(0), modifier);
      setUp?.(handler);
      return handler;
    };
    builder.register(HotKeyHandler, create).singleInstance();
  }
}

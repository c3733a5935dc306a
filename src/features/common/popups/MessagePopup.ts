import { ViewController, type ViewSettings } from '#app/ui/controllers/ViewController';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import type { NodeShowingProcessors } from '#app/ui/showing/IShowProcessor';
import { ButtonNode } from '#engine/nodes/ButtonNode';
import type { TextRendererNode } from '#engine/nodes/text/TextRendererNode';

/**
 * The control of a popup of a picture, lines and buttons: `class MazeLosePopup extends ui(MessagePopup, losePopup) {}`.
 * Each of its buttons closes it with the button's key; the cross and the back key close it without a choice.
 */
export abstract class MessagePopup extends PopupV3Layout<string | undefined> {
  override initializeComponents() {
    for (const [key, node] of Object.entries(this.nodes as object)) {
      if (node instanceof ButtonNode) node.clicked.add(() => this.close(key === 'closeBtn' ? undefined : key), this);
    }
  }

  initContent(lines: readonly string[]) {
    (this.nodes as { linesText: TextRendererNode }).linesText.text = lines.join('\n');
  }
}

export interface MessageParameters {
  readonly lines: readonly string[];
}
/** The key of the pressed button: `'buyBtn'`. */
export type PressedIn<V> = V extends { readonly nodes: infer N }
  ? Exclude<Extract<keyof N, `${string}Btn`>, 'closeBtn'> | undefined
  : never;

/** Shows the lines of its parameters. Its result is the key of the button that the player has pressed. */
export abstract class MessagePopupController<
  V extends MessagePopup,
  P extends MessageParameters = MessageParameters,
> extends ViewController<V, PressedIn<V>> {
  constructor(
    settings: ViewSettings<V>,
    protected readonly parameters: P,
  ) {
    super(settings);
  }

  protected override async onInitializeAsync() {
    this.view.initContent(this.parameters.lines);
  }

  /** Override it to give the popup another opening and closing animation. */
  protected createShowingProcessors(): NodeShowingProcessors | undefined {
    return undefined;
  }

  protected override async onStartAsync() {
    const processors = this.createShowingProcessors();
    return (await this.screen.showModalPopupV3Async(this.view, this.stopToken, processors)) as PressedIn<V>;
  }
}

/** `class MazeLosePopupController extends messagePopup({ view: MazeLosePopup, errors: MazeExceptionHandler }) {}` */
export function messagePopup<V extends MessagePopup, P extends MessageParameters = MessageParameters>(
  settings: ViewSettings<V>,
): abstract new (parameters: P) => MessagePopupController<V, P> {
  abstract class WithSettings extends MessagePopupController<V, P> {
    constructor(parameters: P) {
      super(settings, parameters);
    }
  }
  return WithSettings;
}

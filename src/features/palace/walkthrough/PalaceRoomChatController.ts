import { ViewController } from '#app/ui/controllers/ViewController';
import { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { ui } from '#app/ui/controls/ui';
import { ITouchTranslator } from '#app/ui/screen/ITouchTranslator';
import { SECOND } from '#core/dates';
import { inject } from '#core/di/inject';
import { waitForAsync } from '#core/signals/waitFor';
import { CancellationTokenSource } from '#core/tasks/CancellationToken';
import { whenAny } from '#core/tasks/tasks';
import { GameTimer } from '#engine/scene/timers/GameTimer';
import { IPalaceDynamicAssetsProvider } from '../data/PalaceDynamicAssetsProvider';
import { PalaceExceptionHandler } from '../data/PalaceExceptionHandler';
import { palaceRoomChat } from './PalaceChats.scene';
import type { PalaceRoomChatTrigger } from './PalaceRoomChatService';

const readingTime = 3.5 * SECOND;

export class PalaceRoomChatUiControl extends ui(SceneUiControlBase, palaceRoomChat) {}

/** Shows one chat over the room. Each line goes after a while, or at the next touch. */
export class PalaceRoomChatController extends ViewController<PalaceRoomChatUiControl> {
  private readonly assets = this.owns(inject(IPalaceDynamicAssetsProvider));
  private readonly touchTranslator = inject(ITouchTranslator);
  private lines: readonly string[] = [];

  constructor(private readonly trigger: PalaceRoomChatTrigger) {
    super({ view: PalaceRoomChatUiControl, errors: PalaceExceptionHandler });
  }

  protected override async onInitializeAsync() {
    const { trigger, view, disposeToken: token } = this;
    const configuration = await this.assets.getRoomChatConfiguration(trigger.roomId, String(trigger.roomId), token);
    if (!configuration) return;
    const { chats, characterName, characterImageUrl } = configuration;
    this.lines = (chats.find(({ type }) => type === trigger.type)?.texts ?? []).map(String);
    view.nodes.nameText.text = characterName;
    await this.assets.loadImageAsync(characterImageUrl, view.nodes.pictureHolder, token);
  }

  protected override async onStartAsync() {
    for (const line of this.lines) await this.sayAsync(line);
  }

  private async sayAsync(line: string) {
    const { view, stopToken: token } = this;
    view.nodes.chatText.text = line;
    await view.chatStates_Show_Async(token);
    const reading = CancellationTokenSource.createLinkedTokenSource(token);
    await whenAny([
      GameTimer.wait(readingTime, view.framePulse, reading.token),
      waitForAsync(this.touchTranslator.touchPanel.down, reading.token),
    ]);
    reading.cancel();
    await view.chatStates_Hide_Async(token);
  }
}

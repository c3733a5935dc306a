import { ui } from '#app/ui/controls/ui';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { inject } from '#core/di/inject';
import { LockWithCancellation } from '#core/tasks/LockWithCancellation';
import { whenAll } from '#core/tasks/tasks';
import { ILoadImageHelper } from '#framework/assets/images/ILoadImageHelper';
import { ttbGallery, ttbGroupNames } from './TimeTravel.scene';
import type { TtbEventImage } from './TtbApi';
import { eventDateText, groupTypeById } from './ttbTools';

/** The events of each group. Those that were won can be looked at in a big format. */
export class TtbGalleryUiControl extends ui(PopupV3Layout<boolean>, ttbGallery) {
  private readonly images = this.owns(inject(ILoadImageHelper));
  /** One change of the big format at a time. */
  private readonly semaphore = this.owns(new LockWithCancellation());
  private events: readonly TtbEventImage[] = [];
  private collected: ReadonlySet<number> = new Set();
  private shown: readonly TtbEventImage[] = [];
  private currentBigEvent: TtbEventImage | undefined;

  override initializeComponents() {
    super.initializeComponents();
    const { groupBtn, itemBtn, backBtn, closeBtn } = this.nodes;
    for (const [index, button] of groupBtn.entries())
      button.clicked.add(() => this.showGroupAsync(index + 1), this, 'Could not show the group');
    for (const [index, button] of itemBtn.entries())
      button.clicked.add(() => this.showEventBigFormat(this.shown[index]), this, 'Could not show the event');
    backBtn.clicked.add(this.hideEventBigFormat, this, 'Could not hide the event');
    closeBtn.clicked.add(this.dismiss, this);
  }
  async initialize(events: readonly TtbEventImage[], collected: readonly number[]) {
    this.events = events.filter(({ groupId }) => groupTypeById(groupId) !== undefined);
    this.collected = new Set(collected);
    for (const [index, name] of ttbGroupNames.entries()) {
      const ofGroup = this.events.filter(({ groupId }) => groupId === index + 1);
      const won = ofGroup.filter(({ eventId }) => this.collected.has(eventId)).length;
      this.nodes.nameText[index]!.text = name;
      this.nodes.countText[index]!.text = `${won}/${ofGroup.length}`;
    }
    await this.showGroupAsync(1);
  }
  async showGroupAsync(groupId: number) {
    const { groupTabs, items, itemHolder, itemText, itemBtn } = this.nodes;
    for (const [index, tab] of groupTabs.entries()) tab.postStateMachineEvent(index + 1 === groupId ? 'Open' : 'Up');
    this.shown = this.events.filter((one) => one.groupId === groupId);
    const { shown } = this;
    await whenAll(
      items.map(async (item, index) => {
        const event = shown[index];
        const isWon = !!event && this.collected.has(event.eventId);
        item.postStateMachineEvent(isWon ? 'Won' : event ? 'Locked' : 'Hide');
        itemBtn[index]!.postStateMachineEvent(isWon ? 'Up' : 'Dis');
        itemText[index]!.text = event ? eventDateText(event.date) : '';
        itemHolder[index]!.removeAllChildren();
        if (isWon && event.imageUrl) await this.images.loadImageAsync(itemHolder[index]!, event.imageUrl);
      }),
    );
  }
  async showEventBigFormat(event: TtbEventImage | undefined) {
    using _ = await this.semaphore.lockAsync();
    if (!event || this.currentBigEvent) return;
    this.currentBigEvent = event;
    this.nodes.bigText.text = eventDateText(event.date);
    const { bigHolder } = this.nodes;
    bigHolder.removeAllChildren();
    if (event.imageUrl) await this.images.loadImageAsync(bigHolder, event.imageUrl);
    await this.bigFormat_Show_Async();
  }
  async hideEventBigFormat() {
    using _ = await this.semaphore.lockAsync();
    if (!this.currentBigEvent) return;
    await this.bigFormat_Hide_Async();
    this.currentBigEvent = undefined;
  }
}

import { ViewController } from '#app/ui/controllers/ViewController';
import { shortTime } from '#app/ui/countdown/timeTexts';
import { handles, on } from '#core/bus/handles';
import { CountdownWrapper } from '#framework/util/CountdownWrapper';
import { PetAccessoryStatus, PetStorePageState } from '../data/petEnums';
import type { PetStoreItemParams } from '../data/petParameters';
import {
  PetDressingRoomItemStateEvent,
  PetStoreRefreshSpecialAccessoryEvent,
  PetStoreRoomItemStateEvent,
} from '../petMessages';
import { PetAccessoryBigIconUiControl } from './petStoreIcons';
import { PetStoreItemUiControl } from './PetStorePageUiControl';

/** One accessory on a shelf. In the store a press tries it on, in the wardrobe it is worn or taken off. */
export class PetStoreItemController extends ViewController<PetStoreItemUiControl> {
  override readonly handle = handles(
    this,
    on(PetStoreRoomItemStateEvent, ({ accessoryId }) => {
      if (this.isForSale && accessoryId !== this.params.accessory.accessoryId) this.choose(false);
    }),
  );
  private readonly countdown = this.owns(new CountdownWrapper());
  private isChosen = false;

  constructor(private readonly params: PetStoreItemParams) {
    super({ view: PetStoreItemUiControl });
  }

  protected override async onInitializeAsync() {
    const { view, disposeToken: token, isForSale } = this;
    const { accessory, equippedAccessories } = this.params;
    const place = { parent: view.nodes.iconHolder, token };
    await this.controls.createAndInitializeAsync(PetAccessoryBigIconUiControl, place, accessory.accessoryId);
    view.clicked.add(this.onClicked, this);
    if (!isForSale) this.choose(equippedAccessories.some(({ accessoryId }) => accessoryId === accessory.accessoryId));
    if (isForSale && accessory.status === PetAccessoryStatus.Special && accessory.endDate) {
      view.badgeStates_Special();
      const end = () => this.events.sendMessage(new PetStoreRefreshSpecialAccessoryEvent(accessory.accessoryId));
      this.countdown.initialize((left) => (view.nodes.timeText.text = shortTime(left)), accessory.endDate, end);
    }
  }

  private get isForSale() {
    return this.params.petStorePageState === PetStorePageState.StoreRoomPage;
  }

  private onClicked() {
    const { accessoryId } = this.params.accessory;
    this.choose(!this.isChosen);
    if (this.isForSale) this.events.sendMessage(new PetStoreRoomItemStateEvent(accessoryId, this.isChosen));
    else this.events.sendMessage(new PetDressingRoomItemStateEvent(accessoryId, this.isChosen));
  }

  private choose(isChosen: boolean) {
    const { view, isForSale } = this;
    this.isChosen = isChosen;
    if (isChosen) view.itemStates_Chosen();
    else view.itemStates_Plain();
    if (isForSale) return;
    if (isChosen) view.badgeStates_Worn();
    else view.badgeStates_None();
  }
}

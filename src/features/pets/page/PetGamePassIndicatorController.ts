import type { GamePassUserStateModel } from '#app/services/gamePass/GamePassUserStateModel';
import { ViewController } from '#app/ui/controllers/ViewController';
import { shortTime } from '#app/ui/countdown/timeTexts';
import { CountdownWrapper } from '#framework/util/CountdownWrapper';
import { PetGamePassUserStateUpdatedDivingEvent, PetSweetPassPaymentPageAutoTriggerEvent } from '../petMessages';
import { PetGamePassIndicatorUiControl } from './pageControls';

/** Shows the pass and its time. A press asks for the page that sells it. */
export class PetGamePassIndicatorController extends ViewController<PetGamePassIndicatorUiControl> {
  private readonly countdown = this.owns(new CountdownWrapper());

  constructor(private readonly gamePassUserState: GamePassUserStateModel | undefined) {
    super({ view: PetGamePassIndicatorUiControl });
  }

  protected override async onInitializeAsync() {
    this.view.passClicked.add(() => this.events.sendMessage(new PetSweetPassPaymentPageAutoTriggerEvent(true)), this);
    this.show(this.gamePassUserState);
  }

  protected override handleEvent(event: object) {
    if (event instanceof PetGamePassUserStateUpdatedDivingEvent) this.show(event.userStateModel);
    return super.handleEvent(event);
  }

  setVisibleState(isVisible: boolean) {
    if (isVisible) this.view.visibleStates_Show();
    else this.view.visibleStates_Hide();
  }

  private show(state: GamePassUserStateModel | undefined) {
    const { stateText } = this.view.nodes;
    const showOffer = () => (stateText.text = 'Pet Pass');
    this.countdown.dispose();
    if (state?.isActive) {
      this.countdown.initialize((left) => (stateText.text = shortTime(left)), state.endDateTime, showOffer);
    } else {
      showOffer();
    }
  }
}

import { IUiControlFactory } from '#app/ui/controls/IUiControlFactory';
import { ui } from '#app/ui/controls/ui';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { longestEmail } from '../EmailCollectorService';
import { confirmationPopup, registrationPopup } from './EmailCollector.scene';

export class EmailCollectorRegistrationPopup extends ui(PopupV3Layout, registrationPopup, {
  submitButtonClicked: 'submitBtn',
  okButtonClicked: 'okBtn',
  closeButtonClicked: 'closeBtn',
}) {
  override initializeComponents() {
    const { editableText } = this.nodes.emailInput;
    editableText.maxLength = longestEmail;
    editableText.textChanged.add(() => this.hint_Hide(), this);
  }

  getUserEmail(): string {
    return this.nodes.emailInput.editableText.text.trim();
  }

  playRegistrationOutroAnimationAsync(token: CancellationToken) {
    return this.pages_RegistrationOutro_Async(token);
  }

  playAcknowledgementOutroAnimationAsync(token: CancellationToken) {
    return this.pages_AcknowledgementOutro_Async(token);
  }
}

/** Shows the typed address once more. It closes with true when the player confirms it. */
export class EmailCollectorConfirmationPopup extends ui(PopupV3Layout<boolean>, confirmationPopup) {
  override initializeComponents() {
    this.nodes.confirmBtn.clicked.add(() => this.close(true), this);
    this.nodes.editBtn.clicked.add(() => this.close(false), this);
  }

  setEmail(email: string) {
    this.nodes.email.text = email;
  }
}

export class EmailCollectorControlFactory {
  private readonly controls = inject(IUiControlFactory);

  getEmailCollectorRegistrationPopupAsync(token?: CancellationToken) {
    return this.controls.createAndInitializeAsync(EmailCollectorRegistrationPopup, { token });
  }

  getEmailCollectorConfirmationPopupAsync(token?: CancellationToken) {
    return this.controls.createAndInitializeAsync(EmailCollectorConfirmationPopup, { token });
  }
}
export { EmailCollectorControlFactory as IEmailCollectorControlFactory };

import { IRequestFacade } from '#app/requests/IRequestFacade';
import { IQlmController } from '#app/services/IQlmController';
import { GameStageBase } from '#app/stages/GameStageBase';
import { IStageManager } from '#app/stages/IStageManager';
import { OpenMachineEvent } from '#app/stages/stageEvents';
import { getCurrentViewContext } from '#app/stages/topStage';
import { xpModeOf } from '#app/topPanel/xpBar/XpMode';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { inject } from '#core/di/inject';
import { Exception } from '#core/errors';
import { ExternalApi } from '#core/host/ExternalApi';
import { Logger } from '#core/logging/Logger';
import { Signal } from '#core/signals/Signal';
import { CancellationToken } from '#core/tasks/CancellationToken';
import { guardAsync, runAndForget } from '#core/tasks/tasks';
import type { InAppMessage } from '#framework/api/inapp/InAppMessage';
import type { InAppMessageDataDto } from '#framework/api/inapp/InAppMessageDataDto';
import { MessageActionUtils } from '#framework/api/inapp/MessageActionUtils';
import { BlockingActionSource } from '#framework/enums/BlockingActionSource';
import { BuyShowingType } from '#framework/enums/BuyShowingType';
import { CredentialType } from '#framework/enums/CredentialType';
import { FeatureType } from '#framework/enums/FeatureType';
import { MessageAction } from '#framework/enums/MessageAction';
import { RemoteAssetsSilentMode } from '#framework/enums/RemoteAssetsSilentMode';
import { TransactionSource } from '#framework/enums/TransactionSource';
import { IFeaturesChecker } from '#framework/services/session/IFeaturesChecker';
import { IGameSession } from '#framework/services/session/IGameSession';
import { UserSettings } from '#framework/services/settings/UserSettings';
import { PowerPlayPaymentPageShowEvent } from '#machines/framework/screen/stage/stageMessages';
import { Permissions } from '#net/accounts/social/facebookRecords';
import { ISocialService } from '#net/accounts/social/SocialService';
import {
  OpenDepositBoxEvent,
  OpenMiniSlotEvent,
  OpenPachinkoEvent,
  OpenTokenStoreEvent,
  PetOpenFeatureClickedEvent,
  ReloadPalaceSubStageClickedEvent,
} from '../common/inApp/inAppMessages';
import {
  type IInAppMessageActionHandler,
  IPalaceTimeBonusService,
  IPetFeatureAndAssetsChecker,
  IRollingOfferInAppMessageActionHandler,
} from '../common/inApp/inAppServices';
import { EsWritersFactory } from '../common/payments/analytics/EsWritersFactory';
import type { PaymentsWriter } from '../common/payments/analytics/PaymentsWriter';
import { BuyCoinsLauncher } from '../common/payments/buyCoins/BuyCoinsLauncher';
import { GenericPaymentPageHost } from '../common/payments/generic/GenericPaymentPageHost';

const unsafeSchemes = ['javascript:', 'vbscript:', 'data:', 'blob:'];

/** Reads a 32-bit integer, and returns `undefined` for any other text. */
export function parseId(text: string | undefined) {
  const id = /^\s*[-+]?\d+\s*$/.test(text ?? '') ? Number(text) : NaN;
  return (id | 0) === id ? id : undefined;
}

/** Carries out the actions of in-app messages. Most end in a message that the owning feature hears. */
export class InAppMessageActionHandler implements IInAppMessageActionHandler {
  readonly openRelatedInapp = new Signal<[message: InAppMessage, data: InAppMessageDataDto]>();

  private readonly host = inject(ExternalApi);
  private readonly writers = inject(EsWritersFactory);
  private readonly gameSession = inject(IGameSession);
  private readonly userSettings = inject(UserSettings);
  private readonly events = inject(IEventAggregator);
  private readonly featuresChecker = inject(IFeaturesChecker);
  private readonly getStages = inject.lazy(IStageManager);
  private readonly getSocialService = inject.lazy(ISocialService);
  private readonly getRequestFacade = inject.lazy(IRequestFacade);
  private readonly getGenericPage = inject.lazy(GenericPaymentPageHost);
  private readonly getCoinsPage = inject.lazy(BuyCoinsLauncher);
  private readonly qlm = inject.optional(IQlmController);
  private readonly palaceTimeBonusService = inject.optional(IPalaceTimeBonusService);
  private readonly petChecker = inject.optional(IPetFeatureAndAssetsChecker);
  private readonly rollingOffer = inject.optional(IRollingOfferInAppMessageActionHandler);
  private readonly log = new Logger('InAppMessageActionHandler');

  async handleAsync(
    message: InAppMessage,
    writer = this.writers.createInAppPaymentWriter(undefined, MessageActionUtils.isPaymentAction(message.data)),
    token?: CancellationToken,
  ): Promise<void> {
    const { data } = message;
    const { actionData } = data;
    const action = MessageActionUtils.isBuyUrlAction(data) ? MessageAction.OpenBuyCoins : data.action;
    if (action === MessageAction.OpenLink) return this.handleOpenLink(message, actionData ?? '', writer);
    writer.postInAppUserActionEvent(message, 'UserClick');
    switch (action) {
      case MessageAction.OpenBuyCoins:
        return this.openCoinsPage(writer.tranFunnelId);
      case MessageAction.PurchaseXpMultiplier: {
        const mode = xpModeOf(Math.max(2, parseId(actionData) ?? 2));
        await this.getCoinsPage().buyAsync(mode, TransactionSource.Unknown, token ?? CancellationToken.NONE);
        return;
      }
      case MessageAction.TriggerGenericPaymentPage:
      case MessageAction.ClickToOpenGenericPaymentPage:
        await this.getGenericPage().openAsync(false, writer.tranFunnelId, token);
        return;
      case MessageAction.TriggerGenericPaymentPageUpsell:
      case MessageAction.ClickToOpenGenericPaymentPageUpsell:
        await this.getGenericPage().openAsync(true, writer.tranFunnelId, token);
        return;
      case MessageAction.OpenDepositBox:
        return this.open(new OpenDepositBoxEvent());
      case MessageAction.OpenTokenStoreDirectly:
        return this.open(new OpenTokenStoreEvent());
      case MessageAction.OpenMachine:
        return this.handleOpenMachine(actionData);
      case MessageAction.OpenPowerPlayPaymentPage:
        return this.handleOpenPowerPlayPaymentPage(actionData);
      case MessageAction.OpenPalace:
        return this.triggerPalaceOpen();
      case MessageAction.OpenPet:
      case MessageAction.OpenPetStore:
        return this.triggerPetFeatureOpen(action === MessageAction.OpenPetStore);
      case MessageAction.GetEmailPermission:
        return this.handleGetEmailPermission();
      case MessageAction.OpenRollingOffer:
        return this.rollingOffer?.handleAsync(actionData || undefined);
      case MessageAction.OpenQlmNativePopup:
        return this.qlm?.openQlmNativePopup();
      case MessageAction.OpenPachinko:
        return this.open(new OpenPachinkoEvent());
      case MessageAction.OpenMiniSlot:
        return this.open(new OpenMiniSlotEvent());
      case MessageAction.OpenInAppOnClick:
        return this.openRelatedInapp.emit(message, data);
      case MessageAction.None:
        return;
      default:
        this.log.warn(`The action ${action} of the message ${message.id} is not followed`);
    }
  }

  async triggerPalaceOpen() {
    const bonus = this.featuresChecker.isEnabled(FeatureType.PalaceTimeBonus)
      ? await this.palaceTimeBonusService?.getPalaceTimeBonusAsync().catch(() => undefined)
      : undefined;
    this.open(new ReloadPalaceSubStageClickedEvent(!!bonus?.endDate && bonus.endDate.getTime() <= Date.now()));
  }

  async triggerPetFeatureOpen(showStore: boolean) {
    if (this.petChecker?.isAssetsDownloaded && (await this.petChecker.isAssetsAvailable(RemoteAssetsSilentMode.None))) {
      this.open(new PetOpenFeatureClickedEvent(showStore));
    }
  }

  async handleOpenLink(message: InAppMessage, link: string, writer: PaymentsWriter) {
    const address = this.resolve(link);
    writer.postInAppUserActionEvent(message, 'UserClick');
    if (!address) return this.log.warn(`The link of the message ${message.id} is not opened`);
    const isMail = link.startsWith('mailto');
    const escaped = isMail || link.startsWith('http') ? address : encodeURI(address);
    if (this.host.openAddress(escaped, isMail ? '_self' : '_blank')) return;
    await this.getRequestFacade().showFailureAsync(
      new Exception('The host cannot open the link'),
      getCurrentViewContext(this.getStages()),
    );
  }

  handleOpenPowerPlayPaymentPage(actionData: string | undefined) {
    const id = this.readMachineId(actionData);
    if (id !== undefined) {
      this.open(id === this.openMachineId ? new PowerPlayPaymentPageShowEvent(id) : new OpenMachineEvent(id));
    }
  }

  handleOpenMachine(actionData: string | undefined) {
    const id = this.readMachineId(actionData);
    if (id !== undefined && id !== this.openMachineId) this.open(new OpenMachineEvent(id));
  }

  async handleGetEmailPermission() {
    if (this.gameSession.authenticationState !== CredentialType.SocialNetwork) return;
    const social = this.getSocialService();
    try {
      if (await social.isPermissionsGranted([Permissions.EMAIL])) return;
    } catch (error) {
      const stage = this.getStages().currentStage;
      if (!stage.handleSubStageException) throw error;
      return stage.handleSubStageException(error);
    }
    await guardAsync(this, 'Facebook request permissions error', async () => {
      await social.requestNewPermissions([Permissions.EMAIL]);
      const { id, name, email, userPicUrl } = await social.getMe();
      const userDbId = this.gameSession.sessionInfo?.userDbId ?? 0;
      this.userSettings.socialNetworkUserInfo = { userDbId, id, name, email, pictureUrl: userPicUrl };
    });
  }

  /** A message may ask for a feature that is not running, which would look like a dead button. */
  private open(request: object) {
    if (!this.events.sendMessage(request)) this.log.warn(`Nobody answers ${request.constructor.name}`);
  }

  private readMachineId(actionData: string | undefined) {
    const id = parseId(actionData);
    if (id === undefined) this.log.warn('An in-app message names no machine');
    return id;
  }

  private get openMachineId() {
    const stage = this.getStages().currentStage;
    return stage instanceof GameStageBase ? stage.currentGame?.gameSubTypeId : undefined;
  }

  /** The page joins the queue of popups, which the message may be holding, so nobody waits for it. */
  private openCoinsPage(funnelId: string) {
    const opening = this.getCoinsPage().openAsync(
      funnelId,
      TransactionSource.Unknown,
      undefined,
      BuyShowingType.Popup,
      BlockingActionSource.UserClick,
    );
    runAndForget(opening, this, 'Could not open the coins page');
  }

  /** Returns nothing for a link that would run a script. A browser skips blanks and control characters in a scheme. */
  private resolve(link: string) {
    const squeezed = link.replace(/[^!-~]/g, '').toLowerCase();
    return unsafeSchemes.some((scheme) => squeezed.startsWith(scheme)) ? undefined : link.trim();
  }
}

import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { CredentialType } from '#framework/enums/CredentialType';
import { IAccountSignIn } from '../login/AuthenticationUserContext';
import { WeavepassSignIn } from '../login/WeavepassSignIn';
import { IntentDeepLinkSource } from '../services/deepLinks/IntentDeepLinkSource';
import { AppPauseResumeHandler } from './AppPauseResumeHandler';
import { CrashContextReporter } from './CrashContextReporter';

/** What the client has only in the phone shell. */
export class PhoneModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(AppPauseResumeHandler).singleInstance().autoActivate();
    builder.registerType(CrashContextReporter).singleInstance().autoActivate();
    builder.registerType(IntentDeepLinkSource).singleInstance().autoActivate();
    builder.registerType(WeavepassSignIn).keyed(IAccountSignIn, CredentialType.Weavepass);
  }
}

import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { ConsentManagementApi } from '#framework/api/account/ConsentManagementApi';
import { ILobbyPreloader } from '../stages/IPreloader';
import { AuthenticationFlowFacade } from './AuthenticationFlowFacade';
import { AuthenticationUserContext } from './AuthenticationUserContext';
import { IAuthenticationFlowFacade } from './IAuthenticationFlowFacade';
import { LoadingFunnelIdProvider } from './LoadingFunnelIdProvider';
import { LobbyPreloader } from './LobbyPreloader';
import { LoginLoader } from './LoginLoader';
import { PrivacyConsent } from './PrivacyConsent';
import { SessionWatcher } from './SessionWatcher';

export class LoginModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(AuthenticationFlowFacade).as(IAuthenticationFlowFacade).singleInstance();
    builder.registerType(AuthenticationUserContext).singleInstance();
    builder.registerType(LoadingFunnelIdProvider).singleInstance();
    builder.registerType(LoginLoader).singleInstance();
    builder.registerType(LobbyPreloader).as(ILobbyPreloader).instancePerDependency();
    builder.registerType(ConsentManagementApi).singleInstance();
    builder.registerType(PrivacyConsent).singleInstance();
    builder.registerType(SessionWatcher).singleInstance();
  }
}

import type { CancellationToken } from '#core/tasks/CancellationToken';
import { HttpMethod } from '../../http/HttpRequest';
import { encodeFields } from '../../http/urls';
import { ConnectEvaluation, RegistrationResponse } from '../accountRecords';
import { ServiceClient } from '../ServiceClient';

const folder = '/facebook-user-registration-service';

/** The two proofs of a Facebook sign-in: the end of their paths, and their field. */
const accessToken = { path: 'accesstoken', field: 'facebookAccessToken' };
const signedRequest = { path: 'signedrequest', field: 'facebookSignedRequest' };
type Proof = typeof accessToken;

/** Each call has two names, which differ only in what its failures are called. */
export class FacebookRegistrationService extends ServiceClient {
  readonly accessTokenRegistration = this.registration('AccessTokenRegistration', accessToken);
  readonly registerWithAccessTokenAsync = this.registration('RegisterWithAccessTokenAsync', accessToken);
  readonly signedRequestRegistration = this.registration('SignedRequestRegistration', signedRequest);
  readonly registerWithSignedRequestAsync = this.registration('RegisterWithSignedRequestAsync', signedRequest);

  readonly accessTokenConnect = this.connect('AccessTokenConnect', accessToken);
  readonly connectWithAccessTokenAsync = this.connect('ConnectWithAccessTokenAsync', accessToken);
  readonly signedRequestConnect = this.connect('SignedRequestConnect', signedRequest);
  readonly connectWithSignedRequestAsync = this.connect('ConnectWithSignedRequestAsync', signedRequest);

  readonly accessTokenConnectEvaluation = this.evaluation('AccessTokenConnectEvaluation', accessToken);
  readonly evaluateConnectWithAccessTokenAsync = this.evaluation('EvaluateConnectWithAccessTokenAsync', accessToken);
  readonly signedRequestConnectEvaluation = this.evaluation('SignedRequestConnectEvaluation', signedRequest);
  readonly evaluateConnectWithSignedRequestAsync = this.evaluation(
    'EvaluateConnectWithSignedRequestAsync',
    signedRequest,
  );

  private registration(operation: string, proof: Proof) {
    return (app: string, value: string, token?: CancellationToken) => {
      const path = `${folder}/registration/${encodeURIComponent(app)}/${proof.path}`;
      const call = { name: `Facebook ${operation}`, path, body: { [proof.field]: value } };
      return this.askAsync(RegistrationResponse, call, token);
    };
  }

  private connect(operation: string, proof: Proof) {
    return (app: string, sessionToken: string, value: string, token?: CancellationToken) => {
      const path = `${folder}/v2/connect/${encodeURIComponent(app)}/${proof.path}`;
      return this.tellAsync(
        { name: `Facebook ${operation}`, path, body: { [proof.field]: value }, sessionToken },
        token,
      );
    };
  }

  private evaluation(operation: string, proof: Proof) {
    return (app: string, sessionToken: string, value: string, token?: CancellationToken) => {
      const query = encodeFields({ [proof.field]: value });
      const path = `${folder}/v2/connect/${encodeURIComponent(app)}/evaluation/${proof.path}?${query}`;
      const call = { name: `Facebook ${operation}`, method: HttpMethod.GET, path, sessionToken };
      return this.askAsync(ConnectEvaluation, call, token);
    };
  }
}

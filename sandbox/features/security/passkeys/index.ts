import { badParameter, dateField, integerField, textField } from '../../../http/readBody';
import { type Call, forSignedIn, post, type Route, type SignedInCall } from '../../../http/route';
import { accountAt, contactFields } from '../../auth/contact';
import type { SandboxFeature } from '../../Feature';
import { noteSignIn } from '../signIns';
import { takeOneProof } from '../verification';
import {
  beginRegistration,
  finishRegistration,
  keepPasskeys,
  passkeysOf,
  requestFor,
  takePasskeyProof,
  validate,
} from './ceremonies';

/** What the codes for a passkey more or less are sent for. */
const CHANGE = '50';

const guestsAccount = ({ exchange, body }: Call) => accountAt(exchange, contactFields(body));

function passkeyNamed({ exchange, account, body }: SignedInCall) {
  const id = integerField(body, 'id');
  const passkey = passkeysOf(exchange, account).find((own) => own.id === id);
  if (!passkey) throw badParameter('id');
  return passkey;
}

function list({ exchange, account }: SignedInCall) {
  const shown = passkeysOf(exchange, account).map(({ id, name, ctime, credential }) => ({
    id,
    uid: Number(account.uid),
    name,
    ctime,
    credentialId: credential.id,
  }));
  return { count: shown.length, list: shown };
}

function remove(call: SignedInCall) {
  const passkey = passkeyNamed(call);
  takeOneProof(call, CHANGE);
  keepPasskeys(
    call.exchange,
    call.account,
    passkeysOf(call.exchange, call.account).filter((other) => other !== passkey),
  );
  return true;
}

function rename(call: SignedInCall) {
  const name = textField(call.body, 'name');
  if (name.length > 50) throw badParameter('name');
  passkeyNamed(call).name = name;
  return true;
}

const routes: readonly Route[] = [
  forSignedIn('POST', '/spot/api/passkey/initRegister', beginRegistration),
  forSignedIn('POST', '/spot/api/passkey/submitRegister', (call) => {
    // Whoever mistypes a code tries again with the same passkey.
    takeOneProof(call, CHANGE);
    return finishRegistration(call);
  }),
  forSignedIn('POST', '/spot/api/passkey/getLoginValidateOption', (call) =>
    requestFor(call, call.account),
  ),
  post('/spot/api/passkey/getValidateOption', (call) => requestFor(call, guestsAccount(call))),
  post('/spot/api/passkey/validate', validate),
  post('/spot/api/passkey/appLoginConfirm', ({ exchange, body, headers }) => {
    dateField(body, 'localTime');
    const account = takePasskeyProof(exchange, textField(body, 'token'));
    noteSignIn(exchange, account, headers);
    return exchange.accounts.signIn(account.uid);
  }),
  forSignedIn(
    'POST',
    '/customer/api/passkey/hasPassKeyFromToken',
    ({ exchange, account }) => passkeysOf(exchange, account).length > 0,
  ),
  post('/spot/api/passkey/hasPassKey', (call) => {
    const account = guestsAccount(call);
    return account !== null && passkeysOf(call.exchange, account).length > 0;
  }),
  forSignedIn('POST', '/spot/api/passkey/list', list),
  forSignedIn('POST', '/spot/api/passkey/delete', remove),
  forSignedIn('POST', '/spot/api/passkey/updateName', rename),
];

export const passkeys: SandboxFeature = { routes };

import { badParameter, integerField, textField } from '../../http/readBody';
import { forSignedIn, type Route } from '../../http/route';

/** The device that an account's notifications go to; the sandbox sends none. */
export const PUSH_CLIENT = 'pushClient';

export const pushRoutes: readonly Route[] = [
  forSignedIn('POST', '/spot/api/push/saveCid', ({ account, body }) => {
    if (integerField(body, 'platform') !== 1) throw badParameter('platform');
    account.features.set(PUSH_CLIENT, textField(body, 'clientId'));
    return true;
  }),
];

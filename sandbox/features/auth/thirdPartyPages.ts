import { externalServicePage, readReturnUrl } from '../../http/externalServicePage';
import { textField } from '../../http/readBody';
import { get, type Route } from '../../http/route';
import { signatureOf, telegramSignedText } from './thirdPartyAccounts';

const PEOPLE = [
  { id: '5010001', name: 'Lin', email: 'lin@outside.test' },
  { id: '5010002', name: 'Maya', email: 'maya@outside.test' },
];
type Person = (typeof PEOPLE)[number];

/**
 * Returns a page that imitates the service's account selection. Each link leads back to the app.
 */
const accountSelectionPage = (title: string, returnUrlFor: (person: Person | null) => string) =>
  externalServicePage(title, '', [
    ...PEOPLE.map((person) => [`Continue as ${person.name}`, returnUrlFor(person)] as const),
    ['Cancel', returnUrlFor(null)],
  ]);

const base64url = (value: object) => Buffer.from(JSON.stringify(value)).toString('base64url');

function googleToken({ id, email, name }: Person, query: Record<string, string>, now: number) {
  const seconds = Math.floor(now / 1000);
  const signed = `${base64url({ alg: 'HS256', typ: 'JWT' })}.${base64url({
    iss: 'https://accounts.google.com',
    aud: query.client_id,
    sub: id,
    email,
    name,
    nonce: query.nonce,
    iat: seconds,
    // The token is created with the page, but used only when the user chooses an account.
    exp: seconds + 2 * 86_400,
  })}`;
  return `${signed}.${signatureOf(signed)}`;
}

function telegramUser({ id, name }: Person, now: number) {
  const user = { id: Number(id), first_name: name, auth_date: Math.floor(now / 1000) };
  return { ...user, hash: signatureOf(telegramSignedText(user)) };
}

/** These pages replace Google and Telegram, which can't be reached from the sandbox. */
export const thirdPartyPageRoutes: readonly Route[] = [
  get('/outside/google', ({ exchange, query }) => {
    const returnUrl = readReturnUrl(query, 'redirect_uri');
    const state = encodeURIComponent(query.state ?? '');
    return accountSelectionPage('Google', (person) =>
      person
        ? `${returnUrl}#state=${state}&id_token=${googleToken(person, query, exchange.now())}`
        : `${returnUrl}#state=${state}&error=access_denied`,
    );
  }),
  get('/outside/telegram', ({ exchange, query }) => {
    const returnUrl = readReturnUrl(query, 'return_to');
    textField(query, 'bot_id');
    return accountSelectionPage('Telegram', (person) =>
      person
        ? `${returnUrl}#tgAuthResult=${base64url(telegramUser(person, exchange.now()))}`
        : `${returnUrl}#tgAuthResult=false`,
    );
  }),
];

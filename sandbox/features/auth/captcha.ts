import { readFileSync } from 'node:fs';
import type { Exchange } from '../../Exchange';
import { textField } from '../../http/readBody';
import { type Call, get, post, RawResponse, type Route } from '../../http/route';

const CAPTCHA_ID = 'sandbox-captcha';
const SITE_KEY = 'sandbox-site';

const NOBODY = { uid: null, contact: { email: null, mobile: null }, details: null };

/** Returns the result of a passed captcha, in the format of the captcha service. */
function passCaptcha({ flows, now }: Exchange) {
  const token = flows.begin({ kind: 'captcha', ...NOBODY });
  return {
    captcha_id: CAPTCHA_ID,
    lot_number: token.slice(0, 32),
    pass_token: token,
    gen_time: String(Math.floor(now() / 1000)),
    captcha_output: token.slice(-16),
  };
}

/** Checks the captcha of a request. Each captcha is valid for one request only. */
export function checkCaptcha({ exchange: { flows }, body }: Call) {
  textField(body, 'verificationType');
  // `verificationType` isn't reliable: requests that change the phone number always send the type
  // of the interactive captcha.
  const isInteractive = !body.cloudFlareToken;
  const parts = isInteractive
    ? ['pass_token', 'captcha_output', 'gen_time', 'lot_number', 'captcha_id']
    : ['cloudFlareToken'];
  // All parts are required. The first one is the token.
  const [token = ''] = parts.map((name) => textField(body, name));
  flows.findOrThrow(token, 'captcha');
  flows.end(token);
}

const script = (name: string) => () =>
  new RawResponse(
    'text/javascript; charset=utf-8',
    readFileSync(new URL(`pages/${name}`, import.meta.url), 'utf8'),
  );

export const captchaRoutes: readonly Route[] = [
  post('/spot/api/geetest/v4/tartCaptcha', () => ({
    geetest: { gt: CAPTCHA_ID },
    cloudflare: { siteKey: SITE_KEY },
  })),
  // These scripts replace the captcha services, which can't be reached from the sandbox.
  get('/captcha/question.js', script('captchaQuestion.js')),
  get('/captcha/silent.js', script('captchaSilent.js')),
  post('/captcha/pass', ({ exchange }) => passCaptcha(exchange)),
];

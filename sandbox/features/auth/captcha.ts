import { readFileSync } from 'node:fs';
import type { Exchange } from '../../Exchange';
import { textField } from '../../http/readBody';
import { type Call, Content, get, post, type Route } from '../../http/route';

const CAPTCHA_ID = 'sandbox-captcha';
const SITE_KEY = 'sandbox-site';

const NOBODY = { uid: null, contact: { email: null, mobile: null }, details: null };

/** Proof of one passed captcha, as the services hand it to the app. */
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

/** Every guarded request needs a proof of its own. */
export function checkCaptcha({ exchange: { flows }, body }: Call) {
  textField(body, 'verificationType');
  // A change of phone number calls every proof a question's.
  const isQuestion = !body.cloudFlareToken;
  const parts = isQuestion
    ? ['pass_token', 'captcha_output', 'gen_time', 'lot_number', 'captcha_id']
    : ['cloudFlareToken'];
  const [token = ''] = parts.map((name) => textField(body, name));
  flows.need(token, 'captcha');
  flows.end(token);
}

const script = (name: string) => () =>
  new Content(
    'text/javascript; charset=utf-8',
    readFileSync(new URL(`pages/${name}`, import.meta.url), 'utf8'),
  );

export const captchaRoutes: readonly Route[] = [
  post('/spot/api/geetest/v4/tartCaptcha', () => ({
    geetest: { gt: CAPTCHA_ID },
    cloudflare: { siteKey: SITE_KEY },
  })),
  // The captcha services can't be reached from here: these scripts play their part.
  get('/captcha/question.js', script('captchaQuestion.js')),
  get('/captcha/silent.js', script('captchaSilent.js')),
  post('/captcha/pass', ({ exchange }) => passCaptcha(exchange)),
];

import { loadedSymbols, platformSwitch } from '@/data/markets';
import { optional, record, text } from '@/lib/read';
import { type ApiResult, failure, post, responseIsSuccess } from '@/net/http';
import { runGeetest, runTurnstile } from '@/platform/captcha';
import { currentAppLocale, l10nTranslate } from '@/texts';
import { showLoading } from '@/ui-kit/LoadingOverlay/showLoading';

/** Goes into the body of the request that the captcha guards, as it is. */
export type CaptchaProof = Readonly<Record<string, string | null>>;

const readServices = record({
  geetest: optional(record({ gt: optional(text, '') })),
  cloudflare: optional(record({ siteKey: optional(text, '') })),
});
type Services = ReturnType<typeof readServices>;

/** "2" for the one that asks, "3" for the silent one, "0" for either. */
async function wantedKind(): Promise<string | null> {
  // The exchange tells it along with its symbols.
  if (platformSwitch('verificationType') === null) await loadedSymbols('spot');
  return platformSwitch('verificationType');
}

function choose({ geetest, cloudflare }: Services, kind: string | null): Partial<Services> {
  if (kind === '2') return { geetest };
  if (kind === '3') return { cloudflare };
  if (kind !== '0') return {};
  if (geetest && cloudflare) return Math.random() < 0.5 ? { geetest } : { cloudflare };
  return { geetest, cloudflare };
}

const PROOF_FIELDS = ['captcha_output', 'pass_token', 'gen_time', 'lot_number', 'captcha_id'];

type Outcome = ApiResult<CaptchaProof>;

const failed = (key: string): Outcome => failure('-1', l10nTranslate(key));

const passed = (data: CaptchaProof): Outcome => ({
  code: '0',
  msg: '',
  succ: true,
  data,
  fromCache: false,
});

async function solve({ geetest, cloudflare }: Partial<Services>): Promise<Outcome> {
  if (!geetest && !cloudflare) return failed('authentication_verificationFailed');
  if (geetest?.gt) {
    const proof = await runGeetest(geetest.gt, currentAppLocale().language);
    if (!proof) return failed('common_geetestVerificationFailed');
    const fields = PROOF_FIELDS.map((name) => [name, proof[name] ?? null] as const);
    return passed({ ...Object.fromEntries(fields), verificationType: '2' });
  }
  if (cloudflare?.siteKey) {
    const cloudFlareToken = await runTurnstile(cloudflare.siteKey);
    return cloudFlareToken
      ? passed({ cloudFlareToken, verificationType: '3' })
      : failed('common_cloudflareVerificationFailed');
  }
  return failed('common_invalidCaptchaConfig');
}

/**
 * Shows the exchange that a person is here, before a request that it guards against programs:
 * `const captcha = await passCaptcha()`, then `post(path, { body: { ...captcha.data, … } })`.
 */
export async function passCaptcha(): Promise<Outcome> {
  const hideLoading = showLoading();
  const [services, kind] = await Promise.all([
    post('/spot/api/geetest/v4/tartCaptcha', { read: readServices }),
    wantedKind(),
  ]).finally(hideLoading);
  if (!responseIsSuccess(services)) return failure(services.code, services.msg);
  return solve(choose(services.data ?? readServices({}), kind));
}

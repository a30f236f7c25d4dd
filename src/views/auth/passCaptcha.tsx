import { useEffect, useEffectEvent, useState } from 'react';
import { createPortal } from 'react-dom';
import { loadSymbols, platformSwitch } from '@/data/markets';
import { orElse, record, textOrEmpty } from '@/lib/read';
import { type ApiResult, failure, post, responseIsSuccess } from '@/net/http';
import { runGeetest, runTurnstile } from '@/platform/captcha';
import { currentAppLocale, l10nTranslate } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { blockPageWhile } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { showLoading } from '@/ui-kit/LoadingOverlay/showLoading';
import { type OverlayControl, openOverlay } from '@/ui-kit/overlays/openOverlay';
import { useOverlayBackHandler } from '@/ui-kit/overlays/useOverlayBackHandler';

/** Fields to add to the body of the request that the captcha protects. */
export type CaptchaProof = Readonly<Record<string, string | null>>;

/** Invalid settings count as missing: the service may not be needed. */
const readServices = record({
  geetest: orElse(record({ gt: textOrEmpty }), null),
  cloudflare: orElse(record({ siteKey: textOrEmpty }), null),
});
type Services = ReturnType<typeof readServices>;

/**
 * Returns "2" for the interactive captcha (`geetest`), "3" for the one that rarely asks the user
 * anything (`cloudflare`), "0" for either. Null if the exchange doesn't say.
 */
async function wantedKind(): Promise<string | null> {
  // The exchange sends this setting together with its symbols.
  if (platformSwitch('verificationType') === null) await loadSymbols('spot');
  return platformSwitch('verificationType');
}

function choose({ geetest, cloudflare }: Services, kind: string | null): Partial<Services> {
  if (kind === '2') return { geetest };
  if (kind === '3') return { cloudflare };
  // If it isn't known which captcha is required (null), use an available one. Otherwise nobody
  // could sign in.
  if (kind !== null && kind !== '0') return {};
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
});

interface Asking {
  readonly signal: AbortSignal;
  readonly onAsk: () => void;
  /** Like `onAsk`, for a captcha without a window, and therefore without a button to close it. */
  readonly onBareQuestion: () => void;
}

async function solve(
  { geetest, cloudflare }: Partial<Services>,
  { signal, onAsk, onBareQuestion }: Asking,
): Promise<Outcome> {
  if (!geetest && !cloudflare) return failed('authentication_verificationFailed');
  if (geetest?.gt) {
    const { language } = currentAppLocale();
    const proof = await runGeetest({ captchaId: geetest.gt, language, signal, onDisplay: onAsk });
    if (!proof) return failed('common_geetestVerificationFailed');
    const fields = PROOF_FIELDS.map((name) => [name, proof[name] ?? null] as const);
    return passed({ ...Object.fromEntries(fields), verificationType: '2' });
  }
  if (cloudflare?.siteKey) {
    const { siteKey } = cloudflare;
    const cloudFlareToken = await runTurnstile({ siteKey, signal, onInteraction: onBareQuestion });
    return cloudFlareToken
      ? passed({ cloudFlareToken, verificationType: '3' })
      : failed('common_cloudflareVerificationFailed');
  }
  return failed('common_invalidCaptchaConfig');
}

interface CaptchaWindowProps extends OverlayControl<Outcome> {
  readonly services: Partial<Services>;
}

/**
 * Blocks everything that is currently on the page, because the captcha service doesn't always do
 * so. Returns the function that unblocks it.
 */
function holdAll(): () => void {
  const all = [...document.body.children].filter((one) => one instanceof HTMLElement && !one.inert);
  const focused = document.activeElement;
  const setInert = (inert: boolean) => {
    for (const one of all) one.toggleAttribute('inert', inert);
  };
  setInert(true);
  return () => {
    setInert(false);
    if (focused instanceof HTMLElement) focused.focus({ preventScroll: true });
  };
}

/**
 * Closes the captcha on the back gesture, and when the page is closed. The captcha service renders
 * its own window.
 */
function CaptchaWindow({ services, open, onClose, onClosed, close }: CaptchaWindowProps) {
  useOverlayBackHandler(open, onClose);
  const [isBare, setBare] = useState(false);
  const run = useEffectEvent(async (asking: Asking) => {
    const outcome = await solve(services, asking);
    if (!asking.signal.aborted) close(outcome);
  });
  const leave = useEffectEvent(onClosed);
  useEffect(() => {
    if (!open) return leave();
    const stay = new AbortController();
    const letGo = holdAll();
    // The captcha is invisible until it asks the user something.
    const uncover = showLoading();
    void run({
      signal: stay.signal,
      onAsk: uncover,
      onBareQuestion() {
        uncover();
        setBare(true);
      },
    });
    return () => {
      stay.abort();
      uncover();
      letGo();
    };
  }, [open]);
  return (
    open &&
    isBare &&
    // Outside the blocked elements, and below the captcha.
    createPortal(
      <div className="overlay-backdrop flex items-end px-4 pb-[max(16px,var(--inset-bottom))]">
        <Button kind="tonal" label={l10nTranslate('common_cancel')} onClick={onClose} />
      </div>,
      document.body,
    )
  );
}

/**
 * Verifies that the user is human, before a request that the exchange protects against bots: `const
 * captcha = await passCaptcha()`, then `post(path, { body: { ...captcha.data, … } })`.
 */
export async function passCaptcha(): Promise<Outcome> {
  const [answer, kind] = await blockPageWhile(
    Promise.all([post('/spot/api/geetest/v4/tartCaptcha', { read: readServices }), wantedKind()]),
  );
  if (!responseIsSuccess(answer)) return failure(answer.code, answer.msg);
  const services = choose(answer.data ?? readServices({}), kind);
  const outcome = await openOverlay<Outcome>((control) => (
    <CaptchaWindow {...control} services={services} />
  ));
  return outcome ?? failed('authentication_verificationFailed');
}

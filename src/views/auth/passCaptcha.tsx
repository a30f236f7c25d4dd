import { useEffect, useEffectEvent, useState } from 'react';
import { createPortal } from 'react-dom';
import { loadedSymbols, platformSwitch } from '@/data/markets';
import { orElse, record, textOrEmpty } from '@/lib/read';
import { type ApiResult, failure, post, responseIsSuccess } from '@/net/http';
import { runGeetest, runTurnstile } from '@/platform/captcha';
import { currentAppLocale, l10nTranslate } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { showLoading } from '@/ui-kit/LoadingOverlay/showLoading';
import { whileLoading } from '@/ui-kit/LoadingOverlay/whileLoading';
import { type OverlayControl, openOverlay } from '@/ui-kit/overlays/openOverlay';
import { useOverlay } from '@/ui-kit/overlays/useOverlay';

/** Goes into the body of the request that the captcha guards, as it is. */
export type CaptchaProof = Readonly<Record<string, string | null>>;

/** The one that isn't wanted may be anything. */
const readServices = record({
  geetest: orElse(record({ gt: textOrEmpty }), null),
  cloudflare: orElse(record({ siteKey: textOrEmpty }), null),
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
  // Whoever doesn't know which one is wanted tries what there is: nobody could sign in otherwise.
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
  /** The same for a question without a window, and so without a way out. */
  readonly onBareQuestion: () => void;
}

async function solve(
  { geetest, cloudflare }: Partial<Services>,
  { signal, onAsk, onBareQuestion }: Asking,
): Promise<Outcome> {
  if (!geetest && !cloudflare) return failed('authentication_verificationFailed');
  if (geetest?.gt) {
    const { language } = currentAppLocale();
    const proof = await runGeetest({ captchaId: geetest.gt, language, signal, onAsk });
    if (!proof) return failed('common_geetestVerificationFailed');
    const fields = PROOF_FIELDS.map((name) => [name, proof[name] ?? null] as const);
    return passed({ ...Object.fromEntries(fields), verificationType: '2' });
  }
  if (cloudflare?.siteKey) {
    const { siteKey } = cloudflare;
    const cloudFlareToken = await runTurnstile({ siteKey, signal, onAsk: onBareQuestion });
    return cloudFlareToken
      ? passed({ cloudFlareToken, verificationType: '3' })
      : failed('common_cloudflareVerificationFailed');
  }
  return failed('common_invalidCaptchaConfig');
}

interface CaptchaWindowProps extends OverlayControl<Outcome> {
  readonly services: Partial<Services>;
}

/** It draws its own window, or none: nothing that is there by then can be used meanwhile. */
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

/** The service's window over the page goes with the page, and "back" closes it. */
function CaptchaWindow({ services, open, onClose, onClosed, close }: CaptchaWindowProps) {
  useOverlay(open, onClose);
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
    // Until the service asks something there is nothing to see of it.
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
    // Beside what can't be used meanwhile, and below the question.
    createPortal(
      <div className="overlay-backdrop flex items-end px-4 pb-[max(16px,var(--inset-bottom))]">
        <Button kind="tonal" label={l10nTranslate('common_cancel')} onClick={onClose} />
      </div>,
      document.body,
    )
  );
}

/**
 * Shows the exchange that a person is here, before a request that it guards against programs:
 * `const captcha = await passCaptcha()`, then `post(path, { body: { ...captcha.data, … } })`.
 */
export async function passCaptcha(): Promise<Outcome> {
  const [answer, kind] = await whileLoading(
    Promise.all([post('/spot/api/geetest/v4/tartCaptcha', { read: readServices }), wantedKind()]),
  );
  if (!responseIsSuccess(answer)) return failure(answer.code, answer.msg);
  const services = choose(answer.data ?? readServices({}), kind);
  const outcome = await openOverlay<Outcome>((control) => (
    <CaptchaWindow {...control} services={services} />
  ));
  return outcome ?? failed('authentication_verificationFailed');
}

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
export type CaptchaFields = Readonly<Record<string, string | null>>;

/** Invalid settings count as missing: the service may not be needed. */
const readServices = record({
  geetest: orElse(record({ gt: textOrEmpty }), null),
  cloudflare: orElse(record({ siteKey: textOrEmpty }), null),
});
type CaptchaServices = ReturnType<typeof readServices>;

/**
 * Returns "2" for the interactive captcha (`geetest`), "3" for the one that rarely asks the user
 * anything (`cloudflare`), "0" for either. Null if the exchange doesn't say.
 */
async function fetchRequiredKind(): Promise<string | null> {
  // The exchange sends this setting together with its symbols.
  if (platformSwitch('verificationType') === null) await loadSymbols('spot');
  return platformSwitch('verificationType');
}

function selectService(
  { geetest, cloudflare }: CaptchaServices,
  kind: string | null,
): Partial<CaptchaServices> {
  if (kind === '2') return { geetest };
  if (kind === '3') return { cloudflare };
  // If it isn't known which captcha is required (null), use an available one. Otherwise nobody
  // could sign in.
  if (kind !== null && kind !== '0') return {};
  if (geetest && cloudflare) return Math.random() < 0.5 ? { geetest } : { cloudflare };
  return { geetest, cloudflare };
}

const GEETEST_FIELDS = ['captcha_output', 'pass_token', 'gen_time', 'lot_number', 'captcha_id'];

type CaptchaResult = ApiResult<CaptchaFields>;

const failed = (key: string): CaptchaResult => failure('-1', l10nTranslate(key));

const passed = (data: CaptchaFields): CaptchaResult => ({
  code: '0',
  msg: '',
  succ: true,
  data,
});

interface SolveOptions {
  readonly signal: AbortSignal;
  readonly onDisplay: () => void;
  /**
   * Like `onDisplay`, for a captcha without a window, and therefore without a button to close it.
   */
  readonly onInteraction: () => void;
}

async function solve(
  { geetest, cloudflare }: Partial<CaptchaServices>,
  { signal, onDisplay, onInteraction }: SolveOptions,
): Promise<CaptchaResult> {
  if (!geetest && !cloudflare) return failed('authentication_verificationFailed');
  if (geetest?.gt) {
    const { language } = currentAppLocale();
    const verification = await runGeetest({
      captchaId: geetest.gt,
      language,
      signal,
      onDisplay,
    });
    if (!verification) return failed('common_geetestVerificationFailed');
    const fields = GEETEST_FIELDS.map((name) => [name, verification[name] ?? null] as const);
    return passed({ ...Object.fromEntries(fields), verificationType: '2' });
  }
  if (cloudflare?.siteKey) {
    const { siteKey } = cloudflare;
    const cloudFlareToken = await runTurnstile({ siteKey, signal, onInteraction });
    return cloudFlareToken
      ? passed({ cloudFlareToken, verificationType: '3' })
      : failed('common_cloudflareVerificationFailed');
  }
  return failed('common_invalidCaptchaConfig');
}

interface CaptchaWindowProps extends OverlayControl<CaptchaResult> {
  readonly services: Partial<CaptchaServices>;
}

/**
 * Blocks everything that is currently on the page, because the captcha service doesn't always do
 * so. Returns the function that unblocks it.
 */
function blockPage(): () => void {
  const elements = [...document.body.children].filter(
    (element) => element instanceof HTMLElement && !element.inert,
  );
  const focused = document.activeElement;
  const setInert = (inert: boolean) => {
    for (const element of elements) element.toggleAttribute('inert', inert);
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
  const [needsCancelButton, setNeedsCancelButton] = useState(false);
  const run = useEffectEvent(async (options: SolveOptions) => {
    const outcome = await solve(services, options);
    if (!options.signal.aborted) close(outcome);
  });
  const notifyClosed = useEffectEvent(onClosed);
  useEffect(() => {
    if (!open) return notifyClosed();
    const controller = new AbortController();
    const unblockPage = blockPage();
    // The captcha is invisible until it asks the user something.
    const hideLoading = showLoading();
    void run({
      signal: controller.signal,
      onDisplay: hideLoading,
      onInteraction() {
        hideLoading();
        setNeedsCancelButton(true);
      },
    });
    return () => {
      controller.abort();
      hideLoading();
      unblockPage();
    };
  }, [open]);
  return (
    open &&
    needsCancelButton &&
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
export async function passCaptcha(): Promise<CaptchaResult> {
  const [response, kind] = await blockPageWhile(
    Promise.all([
      post('/spot/api/geetest/v4/tartCaptcha', { read: readServices }),
      fetchRequiredKind(),
    ]),
  );
  if (!responseIsSuccess(response)) return failure(response.code, response.msg);
  const services = selectService(response.data ?? readServices({}), kind);
  const outcome = await openOverlay<CaptchaResult>((control) => (
    <CaptchaWindow {...control} services={services} />
  ));
  return outcome ?? failed('authentication_verificationFailed');
}

import { buildSettings, currentConfig, thirdPartyUrl } from '../config';
import { loadScript } from '../loadScript';
import { describeError, log } from '../log';

interface Geetest {
  onReady(listener: () => void): Geetest;
  onSuccess(listener: () => void): Geetest;
  onError(listener: (error: { code?: unknown }) => void): Geetest;
  onClose(listener: () => void): Geetest;
  getValidate(): Record<string, string> | false;
  showCaptcha(): void;
  destroy(): void;
}

type InitGeetest = (options: object, onCreated: (captcha: Geetest) => void) => void;

const TIMEOUT_MS = 8000;

/** Language codes that differ at the service. Persian users get English. */
const LANGUAGES: Record<string, string> = { ru: 'rus', fa: 'eng' };

interface CaptchaRequest {
  readonly captchaId: string;
  readonly language: string;
  /** Cancels the captcha. */
  readonly signal: AbortSignal;
  /** Called just before the captcha is displayed. Loading it can take long. */
  readonly onDisplay: () => void;
}

function solveCaptcha({
  captchaId,
  language,
  signal,
  onDisplay,
}: CaptchaRequest): Promise<Record<string, string>> {
  const init = (globalThis as { initGeetest4?: InitGeetest }).initGeetest4;
  if (!init) throw new Error('验证码未初始化');
  const options = {
    captchaId,
    language: LANGUAGES[language] ?? language,
    // Has no button of its own: `showCaptcha()` below opens the captcha.
    product: 'bind',
    timeout: TIMEOUT_MS,
    mask: { bgColor: '#000000' },
  };
  return new Promise((resolve, reject) => {
    init(options, (captcha) => {
      let isFinished = false;
      // Ignores everything after the first result. Callers also abort the signal after a success,
      // when they close the captcha.
      const finishOnce = (settle: () => void) => {
        if (isFinished) return;
        isFinished = true;
        captcha.destroy();
        settle();
      };
      const cancel = () => finishOnce(() => reject(new Error('The captcha was closed')));
      if (signal.aborted) return cancel();
      signal.addEventListener('abort', cancel);
      captcha
        .onReady(() => {
          if (signal.aborted) return;
          onDisplay();
          captcha.showCaptcha();
        })
        .onSuccess(() => {
          const verification = captcha.getValidate();
          finishOnce(() =>
            verification
              ? resolve(verification)
              : reject(new Error('The captcha returned no verification fields')),
          );
        })
        .onError(({ code }) => finishOnce(() => reject(new Error(`验证失败，错误码：${code}`))))
        .onClose(cancel);
    });
  });
}

/**
 * Lets the user solve a captcha. Returns the verification fields for the exchange, or null if the
 * captcha failed or was closed.
 */
export async function runGeetest(request: CaptchaRequest) {
  try {
    const { environment } = currentConfig();
    await loadScript(thirdPartyUrl(buildSettings.geetestScript, environment));
    return await solveCaptcha(request);
  } catch (error) {
    log.warning(`Geetest verification failed: ${describeError(error)}`);
    return null;
  }
}

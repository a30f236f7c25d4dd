import { buildSettings, currentConfig, outsideServiceUrl } from '../config';
import { loadScript } from '../loadScript';
import { errorText, log } from '../log';

interface Geetest {
  onReady(listener: () => void): Geetest;
  onSuccess(listener: () => void): Geetest;
  onError(listener: (error: { code?: unknown }) => void): Geetest;
  onClose(listener: () => void): Geetest;
  getValidate(): Record<string, string> | false;
  showCaptcha(): void;
  destroy(): void;
}

type InitGeetest = (options: object, take: (captcha: Geetest) => void) => void;

const TIMEOUT_MS = 8000;

/** The service's own names for two of the app's languages. */
const LANGUAGES: Record<string, string> = { ru: 'rus', fa: 'eng' };

interface Question {
  readonly captchaId: string;
  readonly language: string;
  /** Takes the question back. */
  readonly signal: AbortSignal;
  /** Called when the service is about to ask: what it needs for that can take long to come. */
  readonly onAsk: () => void;
}

function ask({ captchaId, language, signal, onAsk }: Question): Promise<Record<string, string>> {
  const init = (globalThis as { initGeetest4?: InitGeetest }).initGeetest4;
  if (!init) throw new Error('验证码未初始化');
  const options = {
    captchaId,
    language: LANGUAGES[language] ?? language,
    // Without a button of its own: the captcha opens by itself.
    product: 'bind',
    timeout: TIMEOUT_MS,
    mask: { bgColor: '#000000' },
  };
  return new Promise((resolve, reject) => {
    init(options, (captcha) => {
      let isOver = false;
      // Its page goes after the answer as well, which takes back what is gone already.
      const end = (finish: () => void) => {
        if (isOver) return;
        isOver = true;
        captcha.destroy();
        finish();
      };
      const giveUp = () => end(() => reject(new Error('closed by the user')));
      if (signal.aborted) return giveUp();
      signal.addEventListener('abort', giveUp);
      captcha
        .onReady(() => {
          if (signal.aborted) return;
          onAsk();
          captcha.showCaptcha();
        })
        .onSuccess(() => {
          const proof = captcha.getValidate();
          end(() => (proof ? resolve(proof) : reject(new Error('no proof'))));
        })
        .onError(({ code }) => end(() => reject(new Error(`验证失败，错误码：${code}`))))
        .onClose(giveUp);
    });
  });
}

/** Lets the user answer a question; null when that didn't come to a right answer. */
export async function runGeetest(question: Question) {
  try {
    const { environment } = currentConfig();
    await loadScript(outsideServiceUrl(buildSettings.geetestScript, environment));
    return await ask(question);
  } catch (error) {
    log.warning(`Geetest: ${errorText(error)}`);
    return null;
  }
}

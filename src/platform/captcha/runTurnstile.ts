import { buildSettings, currentConfig, thirdPartyUrl } from '../config';
import { loadScript } from '../loadScript';
import { describeError, log } from '../log';

interface Turnstile {
  render(container: HTMLElement, options: object): string;
  remove(widget: string): void;
}

const TIMEOUT_MS = 60_000;

/**
 * Adds the element for the widget, which stays invisible unless the service needs a tap from the
 * user.
 */
function addContainer(): HTMLElement {
  const container = document.createElement('div');
  container.style.cssText =
    'position:fixed;z-index:1000;bottom:96px;left:50%;transform:translateX(-50%)';
  document.body.append(container);
  return container;
}

interface TurnstileRequest {
  readonly siteKey: string;
  /** Cancels the check. */
  readonly signal: AbortSignal;
  /** Called if the service needs a tap from the user. */
  readonly onInteraction: () => void;
}

async function requestToken({ siteKey, signal, onInteraction }: TurnstileRequest): Promise<string> {
  const { turnstile } = globalThis as { turnstile?: Turnstile };
  if (!turnstile) throw new Error('The Turnstile script is missing');
  const container = addContainer();
  let widget: string | undefined;
  let timer: ReturnType<typeof setTimeout> | undefined;
  try {
    return await new Promise<string>((resolve, reject) => {
      const fail = (reason: unknown) => reject(new Error(String(reason)));
      timer = setTimeout(fail, TIMEOUT_MS, 'timed out');
      signal.addEventListener('abort', () => fail('cancelled'));
      widget = turnstile.render(container, {
        sitekey: siteKey,
        appearance: 'interaction-only',
        retry: 'never',
        callback: resolve,
        'before-interactive-callback': onInteraction,
        'error-callback': fail,
      });
    });
  } finally {
    clearTimeout(timer);
    if (widget !== undefined) turnstile.remove(widget);
    container.remove();
  }
}

/**
 * Checks that the browser is used by a person, usually without any interaction. Returns the token
 * for the exchange, or null if the check fails.
 */
export async function runTurnstile(request: TurnstileRequest): Promise<string | null> {
  try {
    const { environment } = currentConfig();
    await loadScript(thirdPartyUrl(buildSettings.turnstileScript, environment));
    request.signal.throwIfAborted();
    const token = await requestToken(request);
    if (!token) log.warning('Turnstile token is empty or null');
    return token || null;
  } catch (error) {
    log.warning(`Turnstile verification failed: ${describeError(error)}`);
    return null;
  }
}

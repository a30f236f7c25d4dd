import { buildSettings, currentConfig, thirdPartyUrl } from '../config';
import { exchangeOrigins } from './exchangePages';
import { FRAMED_PAGES } from './framedPages';

/** Captchas are displayed in frames, too. */
const captchaOrigins = () =>
  [buildSettings.geetestScript, buildSettings.turnstileScript]
    .filter(Boolean)
    .map((script) => thirdPartyUrl(script, currentConfig().environment).origin);

let isEnforced = false;
let blockedAt = Number.NEGATIVE_INFINITY;

/** After the browser has blocked a URL, the frame loads an empty page within this time. */
const BLOCK_REPORT_TIMEOUT_MS = 2_000;

/**
 * A page from the app's own origin could access the app, so only `FRAMED_PAGES` are allowed from
 * there.
 */
const allowedSources = () => [
  ...[...exchangeOrigins(), ...captchaOrigins()].filter((origin) => origin !== location.origin),
  ...FRAMED_PAGES.map((page) => location.origin + page),
];

/**
 * Content security policy for frames. Blocks all other sites, even if one of the exchange's own
 * pages links or redirects there.
 */
export const framePolicy = {
  enforce() {
    if (isEnforced) return;
    isEnforced = true;
    const policy = document.createElement('meta');
    policy.httpEquiv = 'Content-Security-Policy';
    policy.content = `frame-src ${allowedSources().join(' ')}`;
    document.head.append(policy);
    document.addEventListener('securitypolicyviolation', ({ effectiveDirective }) => {
      if (effectiveDirective === 'frame-src') blockedAt = performance.now();
    });
  },
  /**
   * Returns whether the browser has just blocked a URL. Called by a frame that has loaded an
   * unknown page, because the browser doesn't tell which frame it blocked.
   */
  claimBlocked(): boolean {
    const isBlocked = performance.now() - blockedAt < BLOCK_REPORT_TIMEOUT_MS;
    if (isBlocked) blockedAt = Number.NEGATIVE_INFINITY;
    return isBlocked;
  },
};

import { buildSettings, currentConfig, outsideServiceUrl } from '../config';
import { FRAMED_PAGES } from './framedPages';
import { ownOrigins } from './ownPages';

/** These show their questions in frames too. */
const captchaOrigins = () =>
  [buildSettings.geetestScript, buildSettings.turnstileScript]
    .filter(Boolean)
    .map((script) => outsideServiceUrl(script, currentConfig().environment).origin);

let isEnforced = false;
let blockedAt = Number.NEGATIVE_INFINITY;

/** The frame that was refused an address loads an empty page within this time. */
const SOON_MS = 2_000;

/** Nothing would keep a page from the app's own origin apart from the app: only these few may show. */
const framedPlaces = () => [
  ...[...ownOrigins(), ...captchaOrigins()].filter((origin) => origin !== location.origin),
  ...FRAMED_PAGES.map((page) => location.origin + page),
];

/** Wherever an own page leads, by a link or a redirect: nothing else gets into a frame of the app. */
export const framePolicy = {
  enforce() {
    if (isEnforced) return;
    isEnforced = true;
    const policy = document.createElement('meta');
    policy.httpEquiv = 'Content-Security-Policy';
    policy.content = `frame-src ${framedPlaces().join(' ')}`;
    document.head.append(policy);
    document.addEventListener('securitypolicyviolation', ({ effectiveDirective }) => {
      if (effectiveDirective === 'frame-src') blockedAt = performance.now();
    });
  },
  /** Asked by a frame that has loaded something unknown: the browser doesn't say which one it refused. */
  takeBlocked(): boolean {
    const isBlocked = performance.now() - blockedAt < SOON_MS;
    if (isBlocked) blockedAt = Number.NEGATIVE_INFINITY;
    return isBlocked;
  },
};

import { buildSettings, currentConfig, outsideServiceUrl } from '../config';
import { ownOrigins } from './ownPages';

/** These show their questions in frames too. */
const captchaOrigins = () =>
  [buildSettings.geetestScript, buildSettings.turnstileScript]
    .filter(Boolean)
    .map((script) => outsideServiceUrl(script, currentConfig().environment).origin);

let isEnforced = false;

/** Nothing would keep a page from the app's own origin apart from the app. */
const framedOrigins = () =>
  [...ownOrigins(), ...captchaOrigins()].filter((origin) => origin !== location.origin);

/** Wherever an own page leads, by a link or a redirect: nothing else gets into a frame of the app. */
export const framePolicy = {
  enforce() {
    if (isEnforced) return;
    isEnforced = true;
    const policy = document.createElement('meta');
    policy.httpEquiv = 'Content-Security-Policy';
    policy.content = `frame-src ${framedOrigins().join(' ') || "'none'"}`;
    document.head.append(policy);
  },
  onBlocked(listener: () => void): () => void {
    const hear = ({ effectiveDirective }: SecurityPolicyViolationEvent) => {
      if (effectiveDirective === 'frame-src') listener();
    };
    document.addEventListener('securitypolicyviolation', hear);
    return () => document.removeEventListener('securitypolicyviolation', hear);
  },
};

import { createHash } from 'node:crypto';
import type { Plugin } from 'vite';
import { type BuildSettings, readBuildSettings } from '../../platform/config/buildSettings.ts';
import { createAppConfig } from '../../platform/config/createAppConfig.ts';
import { thirdPartyUrl } from '../../platform/config/serviceUrls.ts';

/** Hosts of further captcha scripts, for when the captcha's own domain fails. */
const SPARE_HOSTS = ['https://*.geevisit.com', 'https://*.gsensebot.com'];

function captchaHosts(settings: BuildSettings): string[] {
  const { environment } = createAppConfig(settings);
  // A build without a domain uses the exchange on this machine, on any port.
  const apiDomain = environment.apiDomain || 'localhost';
  const port = environment.apiDomain ? '' : ':*';
  const hosts = [settings.geetestScript, settings.turnstileScript].filter(Boolean).map((script) => {
    const { hostname, protocol } = thirdPartyUrl(script, { ...environment, apiDomain });
    return `${protocol}//${hostname.replace(/^static\./, '*.')}${port}`;
  });
  return [...new Set([...hosts, ...SPARE_HOSTS])];
}

/** Returns the inline scripts. Browsers convert Windows line ends before they check the hash. */
const inlineScripts = (html: string) =>
  [...html.replaceAll('\r\n', '\n').matchAll(/<script>([\s\S]*?)<\/script>/g)].map(
    ([, script = '']) => script,
  );

const hashOf = (script: string) =>
  `'sha256-${createHash('sha256').update(script).digest('base64')}'`;

const CHARSET = '<meta charset="utf-8" />';

/**
 * Inserts the policy at the top, as it only applies to the elements after it. The charset goes
 * before it, as browsers only look for it at the start of the page.
 */
export function insertScriptPolicy(html: string, hosts: readonly string[]): string {
  if (!html.includes('<head>'))
    throw new Error('Adding the script policy failed: the page has no <head>');
  const sources = ["'self'", "'wasm-unsafe-eval'", ...inlineScripts(html).map(hashOf), ...hosts];
  const policy = `<meta http-equiv="Content-Security-Policy" content="script-src ${sources.join(' ')}" />`;
  return html.replace(CHARSET, '').replace('<head>', () => `<head>${CHARSET}${policy}`);
}

/**
 * Adds a Content Security Policy to each page, so that injected scripts can't run. Not in the
 * shell, which adds scripts of its own.
 */
export function scriptPolicyPlugin(): Plugin {
  let hosts: readonly string[] = [];
  return {
    name: 'script-policy',
    apply: (_, { command }) => command === 'build' && !process.env.FOR_SHELL,
    configResolved({ env }) {
      hosts = captchaHosts(readBuildSettings(env));
    },
    generateBundle: {
      order: 'post',
      handler(_, bundle) {
        for (const file of Object.values(bundle)) {
          if (file.type !== 'asset' || !file.fileName.endsWith('.html')) continue;
          file.source = insertScriptPolicy(String(file.source), hosts);
        }
      },
    },
  };
}

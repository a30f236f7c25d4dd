import { createHash } from 'node:crypto';
import type { Plugin } from 'vite';
import { buildConfig } from '../../platform/config/buildConfig.ts';
import { type BuildSettings, settingsIn } from '../../platform/config/buildSettings.ts';
import { outsideServiceUrl } from '../../platform/config/serviceUrls.ts';

/** The captcha's script loads more of them, from beside its own host or, if need be, from these. */
const SPARE_HOSTS = ['https://*.geevisit.com', 'https://*.gsensebot.com'];

function captchaHosts(settings: BuildSettings): string[] {
  const { environment } = buildConfig(settings);
  // A build without a domain of its own is for this machine, on whichever port.
  const apiDomain = environment.apiDomain || 'localhost';
  const port = environment.apiDomain ? '' : ':*';
  const hosts = [settings.geetestScript, settings.turnstileScript].filter(Boolean).map((script) => {
    const { hostname, protocol } = outsideServiceUrl(script, { ...environment, apiDomain });
    return `${protocol}//${hostname.replace(/^static\./, '*.')}${port}`;
  });
  return [...new Set([...hosts, ...SPARE_HOSTS])];
}

/** What of a page's scripts stands in the page itself, with the line ends that browsers read. */
const inlineScripts = (html: string) =>
  [...html.replaceAll('\r\n', '\n').matchAll(/<script>([\s\S]*?)<\/script>/g)].map(
    ([, script = '']) => script,
  );

const hashOf = (script: string) =>
  `'sha256-${createHash('sha256').update(script).digest('base64')}'`;

const CHARSET = '<meta charset="utf-8" />';

/** At the top, as it holds for what comes after it; but browsers look for the charset there, too. */
export function withPolicy(html: string, hosts: readonly string[]): string {
  if (!html.includes('<head>')) throw new Error('No <head> to say in which scripts may run');
  const sources = ["'self'", "'wasm-unsafe-eval'", ...inlineScripts(html).map(hashOf), ...hosts];
  const policy = `<meta http-equiv="Content-Security-Policy" content="script-src ${sources.join(' ')}" />`;
  return html.replace(CHARSET, '').replace('<head>', () => `<head>${CHARSET}${policy}`);
}

/**
 * Each page names where its scripts come from: no other runs, whoever gets one in. Not in the phone's
 * shell, which brings scripts of its own along.
 */
export function scriptPolicy(): Plugin {
  let hosts: readonly string[] = [];
  return {
    name: 'script-policy',
    apply: (_, { command }) => command === 'build' && !process.env.FOR_SHELL,
    configResolved({ env }) {
      hosts = captchaHosts(settingsIn(env));
    },
    generateBundle: {
      order: 'post',
      handler(_, bundle) {
        for (const file of Object.values(bundle)) {
          if (file.type !== 'asset' || !file.fileName.endsWith('.html')) continue;
          file.source = withPolicy(String(file.source), hosts);
        }
      },
    },
  };
}

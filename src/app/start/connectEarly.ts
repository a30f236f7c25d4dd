import type { Plugin } from 'vite';
import { buildConfig } from '../../platform/config/buildConfig.ts';
import { settingsIn } from '../../platform/config/buildSettings.ts';

/** Runs in the page's head. A build without a domain of its own talks to the host that served it. */
function connect(scheme: string, domain: string) {
  const link = document.createElement('link');
  link.rel = 'preconnect';
  link.crossOrigin = 'anonymous';
  link.href = `${scheme}://api.${domain || location.host}`;
  document.head.append(link);
}

/**
 * Opens a connection to the exchange while the script that will ask it is on its way. In the phone's
 * shell it isn't the page that asks.
 */
export function connectEarly(): Plugin {
  let settings = settingsIn({});
  return {
    name: 'connect-early',
    apply: (_, { command }) => command === 'build' && !process.env.FOR_SHELL,
    configResolved({ env }) {
      settings = settingsIn(env);
    },
    transformIndexHtml(_, { path }) {
      if (path !== '/index.html') return;
      const { scheme, apiDomain } = buildConfig(settings).environment;
      const known = [scheme, apiDomain].map((text) => JSON.stringify(text));
      return [{ tag: 'script', children: `(${connect})(${known})`, injectTo: 'head-prepend' }];
    },
  };
}

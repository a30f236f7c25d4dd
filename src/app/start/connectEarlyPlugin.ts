import type { Plugin } from 'vite';
import { readBuildSettings } from '../../platform/config/buildSettings.ts';
import { createAppConfig } from '../../platform/config/createAppConfig.ts';

/** Runs in the page's `<head>`. A build without a domain uses the host that served the page. */
function connect(scheme: string, domain: string) {
  const link = document.createElement('link');
  link.rel = 'preconnect';
  link.crossOrigin = 'anonymous';
  link.href = `${scheme}://api.${domain || location.host}`;
  document.head.append(link);
}

/**
 * Opens a connection to the exchange while the app's script is still loading. Not needed in the
 * shell, where native code sends the requests.
 */
export function connectEarlyPlugin(): Plugin {
  let settings = readBuildSettings({});
  return {
    name: 'connect-early',
    apply: (_, { command }) => command === 'build' && !process.env.FOR_SHELL,
    configResolved({ env }) {
      settings = readBuildSettings(env);
    },
    transformIndexHtml(_, { path }) {
      if (path !== '/index.html') return;
      const { scheme, apiDomain } = createAppConfig(settings).environment;
      const connectArguments = [scheme, apiDomain].map((text) => JSON.stringify(text));
      return [
        { tag: 'script', children: `(${connect})(${connectArguments})`, injectTo: 'head-prepend' },
      ];
    },
  };
}

import type { AppsFlyerPlugin } from 'appsflyer-capacitor-plugin';
import { watchForeground } from './appLifecycle';
import { type AttributionOptions, buildSettings } from './config';
import { describeError, log } from './log';
import { hasShellPlugin } from './shell';

interface DeepLinkResult {
  readonly status: string;
  readonly error?: string;
  readonly deepLink?: { readonly is_deferred?: unknown } | null;
}

/** Describes how the user reached the app. Logged to the console, for testing the attribution. */
function describeDeepLink({ status, error, deepLink }: DeepLinkResult): string {
  switch (status.toUpperCase()) {
    case 'FOUND':
      return deepLink?.is_deferred === true
        ? '✅ 用户通过 Deep Link 安装并打开（延迟归因）'
        : '✅ 用户点击 Deep Link 直接打开应用';
    case 'NOT_FOUND':
      return '⚠️ 未找到 Deep Link';
    case 'ERROR':
      return `❌ Deep Link 处理失败: ${error ?? 'unknown'}`;
    default:
      return '';
  }
}

const describeInstall = (data: { readonly media_source?: unknown } | null | undefined) =>
  data?.media_source === 'organic' ? '✅ 用户是自然流量' : '✅ 用户来自付费流量';

/** Reports how long the app was in the foreground, each time it goes to the background. */
function reportSessions(service: AppsFlyerPlugin) {
  let sessionStart: number | null = null;
  watchForeground((foreground) => {
    if (foreground) sessionStart = Date.now();
    if (foreground || sessionStart === null) return;
    const seconds = Math.trunc((Date.now() - sessionStart) / 1000);
    service
      .logEvent({ eventName: 'session_duration', eventValue: { duration_seconds: seconds } })
      .catch((error) =>
        log.warning(`Reporting the session duration failed: ${describeError(error)}`),
      );
  });
}

let prepared = false;

/** Adds the listeners before initialising the SDK, because the first events arrive immediately. */
async function prepare(options: AttributionOptions) {
  const { AFConstants, AppsFlyer } = await import('appsflyer-capacitor-plugin');
  if (!prepared) {
    prepared = true;
    await AppsFlyer.addListener(AFConstants.CONVERSION_CALLBACK, ({ data }) =>
      console.debug('📊 【归因数据】首次安装归因:', describeInstall(data)),
    );
    await AppsFlyer.addListener(AFConstants.UDL_CALLBACK, (result) =>
      console.debug('🔗 【归因数据】Deep Link:', describeDeepLink(result)),
    );
    await AppsFlyer.addListener(AFConstants.OAOA_CALLBACK, () =>
      console.debug('🚀 【归因数据】App Open 归因:', '✅ 老用户通过再营销活动回归'),
    );
    reportSessions(AppsFlyer);
  }
  await AppsFlyer.initSDK({
    devKey: options.developerKey,
    appID: buildSettings.appStoreId,
    isDebug: options.debug,
    manualStart: options.manualStart,
    registerConversionListener: true,
    registerOnDeepLink: true,
  });
  return { AppsFlyer };
}

/** Can be called again after a failure. */
export async function startAttribution(options: AttributionOptions): Promise<void> {
  if (!options.developerKey || !hasShellPlugin('AppsFlyerPlugin')) {
    log.debug('Install attribution is not available in this build');
    return;
  }
  const { AppsFlyer } = await prepare(options);
  try {
    await AppsFlyer.startSDK();
    log.debug('AppsFlyer SDK initialized successfully.');
  } catch (error) {
    log.error(`Error initializing AppsFlyer SDK: ${describeError(error)}`);
  }
}

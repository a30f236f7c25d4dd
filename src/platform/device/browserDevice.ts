interface UserAgentData {
  getHighEntropyValues(hints: string[]): Promise<{
    platform?: string;
    platformVersion?: string;
    model?: string;
  }>;
}

/** Patterns for the user agent string. The order matters: Android's contains "Linux", too. */
const SYSTEMS: readonly (readonly [RegExp, string])[] = [
  [/Android ([\d.]+)/, 'Android'],
  [/(?:iPhone )?OS ([\d_]+) like Mac OS X/, 'iOS'],
  [/Mac OS X ([\d_.]+)/, 'macOS'],
  [/Windows NT ([\d.]+)/, 'Windows'],
  [/(?:Linux|CrOS)/, 'Linux'],
];

const BROWSERS: readonly (readonly [RegExp, string])[] = [
  [/Edg/, 'Edge'],
  [/Firefox|FxiOS/, 'Firefox'],
  [/Chrome|CriOS/, 'Chrome'],
  [/Safari/, 'Safari'],
];

export function systemOfUserAgent(userAgent: string): string {
  for (const [pattern, name] of SYSTEMS) {
    const match = pattern.exec(userAgent);
    if (match) return [name, match[1]?.replaceAll('_', '.')].filter(Boolean).join(' ');
  }
  return 'Unknown Platform';
}

const browserOfUserAgent = (userAgent: string) =>
  BROWSERS.find(([pattern]) => pattern.test(userAgent))?.[1] ?? 'Browser';

/**
 * Returns the system with its version, and the browser's name, followed by the phone's model if the
 * browser reveals it.
 */
export async function browserDevice(): Promise<{ systemVersion: string; deviceName: string }> {
  const { userAgent } = navigator;
  const data = (navigator as Navigator & { userAgentData?: UserAgentData }).userAgentData;
  const details = await data?.getHighEntropyValues(['platformVersion', 'model']).catch(() => null);
  const exactVersion = [details?.platform, details?.platformVersion].filter(Boolean).join(' ');
  return {
    systemVersion: exactVersion || systemOfUserAgent(userAgent),
    deviceName: [browserOfUserAgent(userAgent), details?.model].filter(Boolean).join(' '),
  };
}

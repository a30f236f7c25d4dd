import browsers, {
  type CompatStatement,
  type Identifier,
} from '@mdn/browser-compat-data/forLegacyNode';
import type { Plugin } from 'vite';
import oldest from './oldestBrowsers.json' with { type: 'json' };

/**
 * Interfaces whose methods are recognised by name alone. In other interfaces the names are too
 * common, and would match unrelated calls.
 */
const RECOGNISED_BY_NAME = [
  ...['Document', 'Element', 'HTMLElement', 'MediaDevices', 'Navigator', 'Node', 'Window'],
  ...['Blob', 'FormData', 'Headers', 'Request', 'Response', 'URL', 'URLSearchParams'],
];

/** The app checks whether these exist, or has functions of its own with the same names. */
const ALLOWED_NAMES = ['login', 'moveBefore', 'share', 'vibrate'];

const versionOf = (text: string) => {
  const [major = 0, minor = 0] = text.replace('≤', '').split('.').map(Number);
  return major * 1000 + minor;
};

/** Returns the oldest supported browsers that lack this function. */
function findUnsupportedBrowsers({ support }: CompatStatement): string[] {
  return Object.entries(oldest).flatMap(([browser, version]) => {
    const supportHistory = [support[browser as keyof typeof oldest] ?? []].flat();
    const happenedBy = (change?: string | boolean | null) =>
      typeof change === 'string' && versionOf(change) <= versionOf(version);
    const isSupported = supportHistory.some(
      ({ flags, version_added: added, version_removed: removed }) =>
        !flags && happenedBy(added) && !happenedBy(removed),
    );
    return isSupported ? [] : [`${browser} ${version}`];
  });
}

interface Member {
  readonly type: string;
  readonly name: string;
  readonly unsupportedBrowsers: readonly string[];
}

const membersIn = (types: Identifier): Member[] =>
  Object.entries(types as Record<string, Record<string, Identifier>>).flatMap(([type, members]) =>
    Object.entries(members).flatMap(([name, { __compat: compat }]) =>
      compat ? [{ type, name, unsupportedBrowsers: findUnsupportedBrowsers(compat) }] : [],
    ),
  );

/**
 * Returns the browsers that lack a function, by the text before the bracket of its calls:
 * `URL.canParse`, or `checkVisibility` of any element.
 */
function findUnsupportedFunctions(): ReadonlyMap<string, readonly string[]> {
  const members = [...membersIn(browsers.api), ...membersIn(browsers.javascript.builtins ?? {})];
  const supportedNames = new Set(
    members.filter((member) => !member.unsupportedBrowsers.length).map(({ name }) => name),
  );
  const calls = members.flatMap(
    ({ unsupportedBrowsers, name, type }): [string, readonly string[]][] => {
      if (unsupportedBrowsers.length === 0) return [];
      if (name.endsWith('_static'))
        return [[`${type}.${name.replace('_static', '')}`, unsupportedBrowsers]];
      return RECOGNISED_BY_NAME.includes(type) && !supportedNames.has(name)
        ? [[name, unsupportedBrowsers]]
        : [];
    },
  );
  return new Map(calls.filter(([name]) => !ALLOWED_NAMES.includes(name)));
}

let unsupportedFunctions: ReturnType<typeof findUnsupportedFunctions> | undefined;

/**
 * Returns all calls in the script that the oldest supported browsers lack. Optional calls with
 * `?.()` are allowed.
 */
export function findUnsupportedCalls(code: string): string[] {
  unsupportedFunctions ??= findUnsupportedFunctions();
  const missing = new Set<string>();
  for (const [, owner, name = ''] of code.matchAll(/(?:\b([A-Z]\w*))?\.(\w+)\(/g)) {
    for (const call of [`${owner}.${name}`, name]) {
      const unsupportedBrowsers = unsupportedFunctions.get(call);
      if (unsupportedBrowsers)
        missing.add(`${call}() is missing in ${unsupportedBrowsers.join(', ')}`);
    }
  }
  return [...missing];
}

/** Fails the build if the app's own code calls functions that a supported browser lacks. */
export function checkBrowserSupportPlugin(): Plugin {
  const missing: string[] = [];
  return {
    name: 'old-browsers',
    apply: 'build',
    enforce: 'post',
    transform(code, id) {
      if (/\/src\/[^?]*\.[jt]sx?(\?|$)/.test(id))
        missing.push(...findUnsupportedCalls(code).map((call) => `${id}: ${call}`));
    },
    buildEnd() {
      if (missing.length > 0) this.error(missing.join('\n'));
    },
  };
}

import browsers, {
  type CompatStatement,
  type Identifier,
} from '@mdn/browser-compat-data/forLegacyNode';
import type { Plugin } from 'vite';
import oldest from './oldestBrowsers.json' with { type: 'json' };

/** What a page has in hand. The names of other interfaces are too common to mean them. */
const IN_HAND = [
  ...['Document', 'Element', 'HTMLElement', 'MediaDevices', 'Navigator', 'Node', 'Window'],
  ...['Blob', 'FormData', 'Headers', 'Request', 'Response', 'URL', 'URLSearchParams'],
];

/** The app asks whether they are there, or means something of its own. */
const HANDLED = ['login', 'moveBefore', 'share', 'vibrate'];

const versionOf = (text: string) => {
  const [major = 0, minor = 0] = text.replace('≤', '').split('.').map(Number);
  return major * 1000 + minor;
};

/** The oldest browsers that don't have it yet. */
function lackingOf({ support }: CompatStatement): string[] {
  return Object.entries(oldest).flatMap(([browser, version]) => {
    const known = [support[browser as keyof typeof oldest] ?? []].flat();
    const isBy = (change?: string | boolean | null) =>
      typeof change === 'string' && versionOf(change) <= versionOf(version);
    const isThere = known.some(
      ({ flags, version_added: since, version_removed: gone }) =>
        !flags && isBy(since) && !isBy(gone),
    );
    return isThere ? [] : [`${browser} ${version}`];
  });
}

interface Member {
  readonly type: string;
  readonly name: string;
  readonly lacking: readonly string[];
}

const membersIn = (types: Identifier): Member[] =>
  Object.entries(types as Record<string, Record<string, Identifier>>).flatMap(([type, members]) =>
    Object.entries(members).flatMap(([name, { __compat: compat }]) =>
      compat ? [{ type, name, lacking: lackingOf(compat) }] : [],
    ),
  );

/** By what stands before the bracket of a call: "URL.canParse", or "checkVisibility" of any element. */
function readLacking(): ReadonlyMap<string, readonly string[]> {
  const members = [...membersIn(browsers.api), ...membersIn(browsers.javascript.builtins ?? {})];
  const isKnown = new Set(members.filter(({ lacking }) => !lacking.length).map(({ name }) => name));
  const calls = members.flatMap(({ lacking, name, type }): [string, readonly string[]][] => {
    if (lacking.length === 0) return [];
    if (name.endsWith('_static')) return [[`${type}.${name.replace('_static', '')}`, lacking]];
    return IN_HAND.includes(type) && !isKnown.has(name) ? [[name, lacking]] : [];
  });
  return new Map(calls.filter(([name]) => !HANDLED.includes(name)));
}

let lackingByCall: ReturnType<typeof readLacking> | undefined;

/** What a script calls that the oldest browsers lack. A call by `?.()` does without. */
export function missingIn(code: string): string[] {
  lackingByCall ??= readLacking();
  const missing = new Set<string>();
  for (const [, owner, name = ''] of code.matchAll(/(?:\b([A-Z]\w*))?\.(\w+)\(/g)) {
    for (const call of [`${owner}.${name}`, name]) {
      const lacking = lackingByCall.get(call);
      if (lacking) missing.add(`${call}() is missing in ${lacking.join(', ')}`);
    }
  }
  return [...missing];
}

/** Names all that the app's own code calls and the oldest browsers that it starts in lack. */
export function oldBrowsers(): Plugin {
  const missing: string[] = [];
  return {
    name: 'old-browsers',
    apply: 'build',
    enforce: 'post',
    transform(code, id) {
      if (/\/src\/[^?]*\.[jt]sx?(\?|$)/.test(id))
        missing.push(...missingIn(code).map((call) => `${id}: ${call}`));
    },
    buildEnd() {
      if (missing.length > 0) this.error(missing.join('\n'));
    },
  };
}

import { join } from 'node:path';
import type { Plugin, ResolvedConfig, ViteDevServer } from 'vite';
import { fixKhmerLineBreaks } from './fixKhmerLineBreaks.ts';
import { preloadTexts } from './preloadTexts.ts';
import {
  firstPageKeys,
  isTextFile,
  joinTexts,
  readTextFiles,
  type TextFile,
} from './readTextFiles.ts';
import { loadTraditionalConverter } from './toTraditional.ts';

const MODULE_PREFIX = 'virtual:texts';
const TRADITIONAL = 'zh-Hant';

/**
 * Joins the text files into two modules per language, which the app loads when it needs them: the
 * texts of the first page, and all others.
 */
export function textPacks(): Plugin {
  let config: ResolvedConfig;
  return {
    name: 'text-packs',
    configResolved(resolved) {
      config = resolved;
    },
    resolveId: (id) => (id.startsWith(MODULE_PREFIX) ? `\0${id}` : null),
    async load(id) {
      if (!id.startsWith(`\0${MODULE_PREFIX}`)) return null;
      const all = readTextFiles(join(config.root, 'src'));
      const pack = textPackOf(id);
      if (!pack) return indexModule(all);
      const { language, part } = pack;
      const first = firstPageKeys(all);
      const texts = Object.entries(await textsOf(all, language)).filter(
        ([key]) => first.has(key) === (part === 'first'),
      );
      // Browsers parse one JSON string several times faster than a script.
      const textJson = JSON.stringify(Object.fromEntries(texts));
      const json = language === 'km' ? fixKhmerLineBreaks(textJson) : textJson;
      return `export default JSON.parse(${JSON.stringify(json)});`;
    },
    configureServer(server) {
      for (const event of ['add', 'change', 'unlink'] as const) {
        server.watcher.on(event, (path) => isTextFile(path) && reloadTexts(server));
      }
    },
    transformIndexHtml: {
      order: 'post',
      handler(html, { bundle }) {
        const files: Record<string, string> = {};
        for (const chunk of Object.values(bundle ?? {})) {
          const pack = chunk.type === 'chunk' ? textPackOf(chunk.facadeModuleId) : null;
          if (pack?.part === 'first') files[pack.language] = config.base + chunk.fileName;
        }
        if (!files.en) return html;
        const script = `<script>(${preloadTexts})(${JSON.stringify(files)})</script>`;
        // Before the style sheet, because a script after it would have to wait for it.
        return html.replace('</title>', (end) => `${end}\n${script}`);
      },
    },
  };
}

/** Returns which texts a module of the build contains, or null if it contains none. */
export function textPackOf(moduleId: string | null) {
  const [, part, language] = /^\0virtual:texts\/(first|other)-(.+)$/.exec(moduleId ?? '') ?? [];
  return part && language ? { part, language } : null;
}

function indexModule(files: readonly TextFile[]): string {
  const languages = new Set([...files.map((file) => file.language), TRADITIONAL]);
  const loaders = (part: string) =>
    [...languages].map((name) => `'${name}': () => import('${MODULE_PREFIX}/${part}-${name}')`);
  return `export const firstTexts = { ${loaders('first')} };
    export const otherTexts = { ${loaders('other')} };`;
}

/**
 * Traditional Chinese is generated from the simplified texts; its own files contain only what
 * differs. In every other language, missing translations appear in English.
 */
async function textsOf(
  files: readonly TextFile[],
  language: string,
): Promise<Record<string, string>> {
  const ownTexts = joinTexts(files, language);
  if (language !== TRADITIONAL) return { ...joinTexts(files, 'en'), ...ownTexts };
  const toTraditional = await loadTraditionalConverter();
  const converted = Object.entries(joinTexts(files, 'zh')).map(([key, text]) => [
    key,
    toTraditional(text),
  ]);
  return { ...Object.fromEntries(converted), ...ownTexts };
}

function reloadTexts(server: ViteDevServer) {
  for (const [id, module] of server.moduleGraph.idToModuleMap) {
    if (id.startsWith(`\0${MODULE_PREFIX}`)) server.moduleGraph.invalidateModule(module);
  }
  server.ws.send({ type: 'full-reload' });
}

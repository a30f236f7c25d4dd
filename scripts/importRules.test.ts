import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { expect, onTestFinished, test } from 'vitest';
import { findImportFaults, readModules } from './importRules.mjs';

function faultsIn(files: Readonly<Record<string, string>>) {
  const root = mkdtempSync(join(tmpdir(), 'import-rules-'));
  onTestFinished(() => rmSync(root, { recursive: true }));
  for (const [path, code] of Object.entries({ 'sandbox/server.ts': '', ...files })) {
    mkdirSync(dirname(join(root, path)), { recursive: true });
    writeFileSync(join(root, path), code);
  }
  return findImportFaults(readModules(root));
}

test('finds no violation of the import rules in the app', () => {
  expect(findImportFaults(readModules(fileURLToPath(new URL('..', import.meta.url))))).toEqual([]);
});

const earn = {
  'src/main.tsx': `import { routes } from '@/features/earn';`,
  'src/features/earn/index.ts': `export { routes } from './routes';`,
  'src/features/earn/routes.ts': `export const routes = { a: () => import('./screens/EarnScreen') };`,
  'src/features/earn/screens/EarnScreen.tsx': `t('earn_buy');`,
  'src/features/earn/texts/zh.json': '{"earn_buy": "申购"}',
};

test('allows imports from lower folders, and from the index file of a feature', () => {
  expect(
    faultsIn({
      ...earn,
      'src/features/card/pay.ts': `import {\n  routes,\n} from '@/features/earn';`,
      'src/data/coins/index.ts': `import type { Price } from '../../lib/price';`,
      'src/data/coins/coins.test.ts': `import { startSandbox } from '../../../sandbox/server';`,
      'src/lib/price.ts': `import Decimal from 'decimal.js-light';`,
    }),
  ).toEqual([]);
});

test.each([
  ['src/data/a.ts', `import { x } from '../features/earn';`, 'src/data may only import'],
  ['src/data/a.ts', `type X = import('@/features/earn').X;`, 'src/data may only import'],
  ['src/ui-kit/a/b.ts', `export * from '../../main';`, 'src/ui-kit may only import'],
  ['src/features/a/b.ts', `const x = import('../earn/routes');`, 'only import src/features/earn/'],
  ['src/app/a.ts', `import type { x } from '@/features/earn/routes';`, 'earn/index.ts'],
  ['src/net/a.ts', `import './gone.css';`, 'no such file'],
  ['src/net/a.ts', `import '../lib/Look.css';`, 'no such file'],
  ['src/net/a.ts', `import '../Lib/look.css';`, 'no such file'],
  ['src/net/a.ts', `import '../../sandbox/server';`, 'must not import from sandbox'],
  ['src/lib/a.ts', `import { useState } from 'react';`, 'must not use React'],
  ['src/lib/a.ts', `import { b } from './b';`, 'src/lib/a.ts > src/lib/b.ts > src/lib/a.ts'],
  ['src/features/a/b.tsx', `t('earn_buy');`, 'src/features/earn/texts: move it'],
  ['src/views/a.tsx', `t('earn_buy');`, 'src/features/earn/texts: move it'],
  ['src/features/earn/screens/LostScreen.tsx', '', 'no route opens this screen'],
  ['src/lib/B.tsx', '', 'src/lib/B and src/lib/b: the names'],
  ['src/lib/B/index.ts', '', 'src/lib/B and src/lib/b: the names'],
])('reports %s with %s: %s', (path, code, fault) => {
  const files = {
    ...earn,
    'src/lib/b.ts': `export { a } from './a';`,
    'src/lib/a.ts': '',
    'src/lib/look.css': '',
  };
  expect(faultsIn({ ...files, [path]: code })).toEqual([expect.stringContaining(fault)]);
});

import { fileURLToPath } from 'node:url';
import { readModules, wallFaults } from './importRules.mjs';

const faults = wallFaults(readModules(fileURLToPath(new URL('..', import.meta.url))));
for (const fault of faults) console.error(fault);
process.exitCode = faults.length > 0 ? 1 : 0;

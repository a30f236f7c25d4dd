import { fileURLToPath } from 'node:url';
import { findImportFaults, readModules } from './importRules.mjs';

const faults = findImportFaults(readModules(fileURLToPath(new URL('..', import.meta.url))));
for (const fault of faults) console.error(fault);
process.exitCode = faults.length > 0 ? 1 : 0;

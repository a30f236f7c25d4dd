import { spawn } from 'node:child_process';

/** Runs a script with the current version of Node.js. Resolves to its exit code. */
export function run(file, args = [], env = {}) {
  return new Promise((resolve) => {
    const child = spawn(process.execPath, [file, ...args], {
      stdio: 'inherit',
      env: { ...process.env, ...env },
    });
    const forwardSignal = (signal) => child.kill(signal);
    process.on('SIGINT', forwardSignal);
    process.on('SIGTERM', forwardSignal);
    child.on('exit', (code, signal) => {
      process.off('SIGINT', forwardSignal);
      process.off('SIGTERM', forwardSignal);
      resolve(code ?? (signal ? 130 : 1));
    });
  });
}

import { connect, createServer } from 'node:net';

const canListen = (port) =>
  new Promise((resolve) => {
    const probe = createServer();
    probe.once('error', () => resolve(false));
    probe.listen(port, '127.0.0.1', () => probe.close(() => resolve(true)));
  });

/** Browsers look for "localhost" there first, and would show what another program serves. */
const isServed = (port) =>
  new Promise((resolve) => {
    const probe = connect(port, '::1');
    probe.once('error', () => resolve(false));
    probe.once('connect', () => {
      probe.destroy();
      resolve(true);
    });
  });

/** Asked before the build, which replaces the files of an app that is being served. */
export async function ensureFreePort() {
  const port = Number(process.env.PORT ?? 4100);
  if ((await canListen(port)) && !(await isServed(port))) return;
  console.error(
    `Port ${port} is already in use. Choose another one, for example: PORT=4200 npm start`,
  );
  process.exit(1);
}

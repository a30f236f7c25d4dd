import { connect, createServer } from 'node:net';

const canListen = (port) =>
  new Promise((resolve) => {
    const probe = createServer();
    probe.once('error', () => resolve(false));
    probe.listen(port, '127.0.0.1', () => probe.close(() => resolve(true)));
  });

/** Browsers try the IPv6 address of "localhost" first, and would show another program's page. */
const isServed = (port) =>
  new Promise((resolve) => {
    const probe = connect(port, '::1');
    probe.once('error', () => resolve(false));
    probe.once('connect', () => {
      probe.destroy();
      resolve(true);
    });
  });

/** Call this before the build, which would replace the files of an app that is being served. */
export async function ensureFreePort() {
  const port = Number(process.env.PORT ?? 4100);
  if ((await canListen(port)) && !(await isServed(port))) return;
  console.error(
    `Port ${port} is already in use. Choose another one, for example: PORT=4200 npm start`,
  );
  process.exit(1);
}

import { createServer } from 'node:net';

/** Asked before the build, which replaces the files of an app that is being served. */
export async function ensureFreePort() {
  const port = Number(process.env.PORT ?? 4100);
  const probe = createServer();
  const isFree = await new Promise((resolve) => {
    probe.once('error', () => resolve(false));
    probe.listen(port, '127.0.0.1', () => resolve(true));
  });
  probe.close();
  if (isFree) return;
  console.error(
    `Port ${port} is taken. Name another before the command, as in PORT=4200 npm start`,
  );
  process.exit(1);
}

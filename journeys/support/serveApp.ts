export default async function serveApp() {}

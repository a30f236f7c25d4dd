export function RootView() {
  return <main>Tembix</main>;
}

/** A page can't close itself. This leaves it empty until the member loads it again. */
export function exitApp(): void {
  window.stop();
  document.body.textContent = 'Kinmora 已退出，刷新页面可以再次进入。';
  document.body.style.cssText = 'display: grid; place-items: center; font: 15px sans-serif; color: #5c6173';
}

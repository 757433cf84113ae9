globalThis.ResizeObserver ??= class {
  observe() {}
  unobserve() {}
  disconnect() {}
};

// The test page has no animations, so this only reports their end after the duration.
if (globalThis.Element) {
  Element.prototype.animate ??= function animate(_frames, options) {
    const motion = { onfinish: () => {}, cancel: () => clearTimeout(timer) };
    const timer = setTimeout(() => motion.onfinish(), Number(Object(options).duration));
    return motion as never;
  };
}

// The test page has no layout, so everything counts as visible.
globalThis.IntersectionObserver ??= class {
  constructor(private readonly tell: (entries: { isIntersecting: boolean }[]) => void) {}
  observe() {
    this.tell([{ isIntersecting: true }]);
  }
  disconnect() {}
} as never;

// Keeps the app's own log out of the tests' output.
console.info = () => {};

// Tests of the service run without a page, but the app's settings need its address.
globalThis.location ??= new URL('http://localhost') as unknown as Location;

// The test page has no size, but the app measures its window at the start.
if (globalThis.document) {
  Object.defineProperties(document.documentElement, {
    clientWidth: { value: 390 },
    clientHeight: { value: 844 },
  });
}

// Gives widgets on a busy machine enough time to appear.
if (globalThis.document) require('@testing-library/dom').configure({ asyncUtilTimeout: 20_000 });

// An open channel to other windows would keep the test process running.
Object.defineProperty(globalThis, 'BroadcastChannel', {
  value: undefined,
  configurable: true,
  writable: true,
});

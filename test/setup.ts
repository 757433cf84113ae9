globalThis.ResizeObserver ??= class {
  observe() {}
  unobserve() {}
  disconnect() {}
};

// Nothing moves there, but motions end in their time.
if (globalThis.Element) {
  Element.prototype.animate ??= function animate(_frames, options) {
    const motion = { onfinish: () => {}, cancel: () => clearTimeout(timer) };
    const timer = setTimeout(() => motion.onfinish(), Number(Object(options).duration));
    return motion as never;
  };
}

// Without layout everything is in sight.
globalThis.IntersectionObserver ??= class {
  constructor(private readonly tell: (entries: { isIntersecting: boolean }[]) => void) {}
  observe() {
    this.tell([{ isIntersecting: true }]);
  }
  disconnect() {}
} as never;

// What the app notes on its way is no news of a test.
console.info = () => {};

// The service's tests run without a page, yet the store's settings ask for its address.
globalThis.location ??= new URL('http://localhost') as unknown as Location;

// A page without layout has no size; the app measures its window once at the start.
if (globalThis.document) {
  Object.defineProperties(document.documentElement, {
    clientWidth: { value: 390 },
    clientHeight: { value: 844 },
  });
}

// Nor does a widget fail that takes longer there.
if (globalThis.document) require('@testing-library/dom').configure({ asyncUtilTimeout: 20_000 });

// An open channel to other windows would keep the test's process from ending.
Object.defineProperty(globalThis, 'BroadcastChannel', {
  value: undefined,
  configurable: true,
  writable: true,
});

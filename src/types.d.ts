/// <reference path="./browserProps.d.ts" />

declare const __DEV__: boolean;

declare module '*.png' {
  const picture: number;
  export default picture;
}
declare module '*.jpg' {
  const picture: number;
  export default picture;
}
declare module '*.gif' {
  const picture: number;
  export default picture;
}

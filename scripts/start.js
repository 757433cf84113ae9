// npm start: the whole product on this machine.
const { fail, install } = require('./setup');

async function start() {
  const port = Number(process.env.PORT || 8080);
  await install();
  const app = await require('./build').build();
  require('tsx/cjs');
  const service = require('../service/main.ts');
  await service.start({ port, host: '127.0.0.1', app }).catch((error) => {
    throw error.code === 'EADDRINUSE'
      ? new Error(`Port ${port} is in use; choose another: PORT=8081 npm start`)
      : error;
  });
}

start().catch(fail);

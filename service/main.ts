import { content } from './content';
import { createService } from './server';

/** Starts the service and prints how to open the app and sign in. */
export async function start({ port, host, app }: { port: number; host: string; app?: string }) {
  const service = await createService({ app, open: !app, openByAddress: true });
  await service.http.listen({ port, host });
  // Closing the service deletes the uploaded files.
  const end = () => service.http.close().finally(() => process.exit());
  for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP'] as const) process.once(signal, end);
  // Browsers may look up "localhost" as an IPv6 address, at which another program can listen.
  const address = `http://127.0.0.1:${port}`;
  const accounts = content.service.accounts as { phone: string; shows: string }[];
  console.log(`\n  ${app ? 'Kinmora' : 'The local service'}: ${address}\n`);
  console.log('  Sample members (password kinmora1; an SMS code is the last 4 digits of the phone number):');
  for (const { phone, shows } of accounts) {
    console.log(
      `    ${phone}  ${service.world.members.find((member) => member.phone === phone)?.name}  ${shows}`,
    );
  }
  console.log(`\n  Codes to check in at the events under way: ${address}/pages/codes`);
  console.log('  A second member needs a private window, since a browser remembers one.');
  console.log('  Ctrl-C ends everything.\n');
  return service;
}

if (require.main === module) {
  start({ port: Number(process.env.PORT), host: process.env.HOST ?? '127.0.0.1' }).catch((error) => {
    console.error(error);
    process.exit(1);
  });
}

import { readFile } from 'node:fs/promises'
import Fastify, { type FastifyRequest } from 'fastify'
import { rpxToRem } from '../../build/rpx'
import { countVisit } from '../people/promotion'
import { thisSecond } from '../time'
import { mapPage, namedPage, trialPage, type PageContext } from './pages'

const readSource = (name: string) => readFile(new URL(name, import.meta.url), 'utf8')

async function script(name: string) {
  const { transformWithOxc } = await import('vite')
  return (await transformWithOxc(await readSource(name), name)).code
}

async function styles(own: string) {
  const stylesheet = ['../../src/styles/tokens.css', '../../src/styles/base.css', own]
  const css = rpxToRem((await Promise.all(stylesheet.map(readSource))).join('\n'))
  // Safari knows these only with a prefix, which the build adds to the app's styles.
  return css.replace(/(user-select|text-size-adjust): .+;/g, '$& -webkit-$&')
}

/** Site for the pages of the web view and of shared links. It has an origin of its own. */
export async function h5Site(appPort: number) {
  const site = Fastify({ logger: { level: 'error' } })
  // Loads Vite in advance: on a busy machine that takes ten seconds, for which the first page would have to wait.
  site.addHook('onListen', async () => void import('vite'))

  function pageContext(request: FastifyRequest): PageContext {
    const { s_id } = request.query as { s_id?: unknown }
    return {
      app: `${request.protocol}://${request.hostname}:${appPort}`,
      path: request.url.split('?')[0]!,
      ...(typeof s_id === 'string' && { shop: s_id }),
    }
  }

  site.addHook('onRequest', async (request, reply) => {
    const { app } = pageContext(request)
    // Some of these pages get the login token, so no other site may show them in a frame.
    reply.header(
      'Content-Security-Policy',
      `default-src 'self'; img-src 'self' ${app}; object-src 'none'; frame-ancestors ${app}`,
    )
  })
  for (const [name, code, stylesheet] of [
    ['h5', 'client.ts', 'site.css'],
    ['map', 'mapClient.ts', 'map.css'],
  ] as const) {
    site.get(`/${name}.js`, async (_request, reply) =>
      reply.type('text/javascript; charset=utf-8').send(await script(code)),
    )
    site.get(`/${name}.css`, async (_request, reply) =>
      reply.type('text/css; charset=utf-8').send(await styles(stylesheet)),
    )
  }
  site.get('/trial', (request, reply) =>
    reply.type('text/html; charset=utf-8').send(trialPage(pageContext(request))),
  )
  site.get('/map', (request, reply) =>
    reply.type('text/html; charset=utf-8').send(mapPage(pageContext(request))),
  )
  site.get<{ Querystring: { invitecode?: string } }>('/*', (request, reply) => {
    // Links to an item, a shop or a live room can carry an invite code, too.
    const { invitecode } = request.query
    if (invitecode) countVisit(invitecode, `${request.ip} ${request.headers['user-agent']}`, thisSecond())
    return reply.type('text/html; charset=utf-8').send(namedPage(pageContext(request)))
  })
  return site
}

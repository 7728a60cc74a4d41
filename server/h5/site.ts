import { readFile } from 'node:fs/promises'
import Fastify, { type FastifyRequest } from 'fastify'
import { rpxToCqw } from '../../build/rpx'
import { noteVisit } from '../people/promotion'
import { thisSecond } from '../time'
import { namedPage, trialPage, type Surroundings } from './pages'

const here = (name: string) => readFile(new URL(name, import.meta.url), 'utf8')

async function script() {
  const { transformWithOxc } = await import('vite')
  return (await transformWithOxc(await here('client.ts'), 'client.ts')).code
}

async function styles() {
  const look = ['../../src/styles/tokens.css', '../../src/styles/base.css', 'site.css']
  return rpxToCqw((await Promise.all(look.map(here))).join('\n'))
}

/** Pages that live outside the app and are shown in its web view. They have an origin of their own. */
export async function h5Site(appPort: number) {
  const site = Fastify({ logger: { level: 'error' } })

  function surroundings(request: FastifyRequest): Surroundings {
    const { s_id } = request.query as { s_id?: unknown }
    return {
      app: `${request.protocol}://${request.hostname}:${appPort}`,
      path: request.url.split('?')[0]!,
      ...(typeof s_id === 'string' && { shop: s_id }),
    }
  }

  site.addHook('onRequest', async (request, reply) => {
    const { app } = surroundings(request)
    // These pages are given the login: nobody but the app may put them into a frame.
    reply.header(
      'Content-Security-Policy',
      `default-src 'self'; img-src 'self' ${app}; object-src 'none'; frame-ancestors ${app}`,
    )
  })
  site.get('/h5.js', async (_request, reply) =>
    reply.type('text/javascript; charset=utf-8').send(await script()),
  )
  site.get('/h5.css', async (_request, reply) => reply.type('text/css; charset=utf-8').send(await styles()))
  site.get<{ Querystring: { invitecode?: string } }>('/', (request, reply) => {
    const { invitecode } = request.query
    if (invitecode) noteVisit(invitecode, `${request.ip} ${request.headers['user-agent']}`, thisSecond())
    return reply.type('text/html; charset=utf-8').send(namedPage(surroundings(request)))
  })
  site.get('/trial', (request, reply) =>
    reply.type('text/html; charset=utf-8').send(trialPage(surroundings(request))),
  )
  site.get('/*', (request, reply) =>
    reply.type('text/html; charset=utf-8').send(namedPage(surroundings(request))),
  )
  return site
}

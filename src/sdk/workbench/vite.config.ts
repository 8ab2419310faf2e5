import { mergeConfig, type PluginOption } from 'vite'
import common from '../../../vite.config.ts'

/** The workbench has a courseware service of its own, with the demo coursewares in it, and the web pages of the tools. */
const coursewareServices: PluginOption = {
  name: 'courseware-services',
  async configureServer(server) {
    const load = (file: string) =>
      server.ssrLoadModule(new URL(`../../../standins/${file}.ts`, import.meta.url).pathname)
    const { createCoursewareService } = await load('courseware/coursewareService')
    const { createCoursewareTools } = await load('courseware-tools/coursewareTools')
    server.middlewares.use(createCoursewareService().handler)
    server.middlewares.use(createCoursewareTools().handler)
  },
}

export default mergeConfig(common, { publicDir: '../assets/public', plugins: [coursewareServices] })

import { defineComponent } from 'vue'
import { fetchLandingPage, finishLogin, leaveLogin } from '@/config/login'

/** Common part of the pages that sign the user in: how they are left. */
export const loginPage = defineComponent({
  data: () => ({ jumpUrl: '' }),
  pageBack() {
    this.$events.emit('$login_page_back', {})
  },
  methods: {
    async loadLandingPage() {
      this.jumpUrl = await fetchLandingPage()
    },
    leave() {
      leaveLogin(this)
    },
    /** Resolves to true if the user is signed in. */
    finish(reply: Parameters<typeof finishLogin>[1]) {
      return finishLogin(this, reply, this.jumpUrl)
    },
  },
})
